/** A value that was measured at a point of a region. */
export interface MeasuredValueRecord {
  id: string;
  regionId: string;
  libraryId: string;
  geomeryPointId: string;
  groupId?: string | null;
  targetId: string;
  lat?: number | null;
  lng?: number | null;
}

/** A target that was already accepted in a region. */
export interface CheckedTargetRecord {
  regionId: string;
  targetId: string;
}
