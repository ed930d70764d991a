/** A part of a site, from the project down to the single room. A child's id begins with its parent's id. */
export interface RegionRecord {
  id: string;
  name: string;
  /** One bit. */
  regionType: number;
  parentId?: string | null;
  children?: RegionRecord[] | null;
  /** Compared with the comma-separated tags of libraries and targets. */
  tags?: string | null;
  status?: number;
  role?: number;
  orderNo?: number;
}

/** A section of the site: a named group of regions. */
export interface SectionRecord {
  id: string;
  name?: string | null;
  /** Stands in for an empty name. */
  sectionName?: string | null;
  regions?: { regionId: string }[] | null;
}

/** A unit that answers for the work in some regions. */
export interface RegionPartnerRecord {
  id: string;
  name: string;
  contractCode?: string | null;
  /** Its regions, each with all that lies in it. */
  regions?: (string | null)[] | null;
  division?: DivisionRecord[] | null;
}

/** The work of one library in a region, with all that lies in it. */
export interface DivisionRecord {
  regionId?: string | null;
  libraryId?: string | null;
}

/** A construction team (施工班组) of a construction unit. */
export interface ConstructionTeamRecord {
  id: string;
  name: string;
  unitId: string;
  unitName: string;
  divisions?: DivisionRecord[] | null;
}

/** Which drawing shows which region. */
export interface RegionDrawingRecord {
  id?: string;
  regionId: string;
  /** The file of the drawing. */
  drawingId: string | null;
  /** Matched with the library's `drawingTypesId`. */
  drawingTypeId?: string | number | null;
  name?: string;
  /** Outlines drawn over the picture, as JSON text. */
  polygon?: string | null;
}

/** The drawing of a house layout. */
export interface LayoutDrawingRecord {
  id?: string;
  drawingId: string | null;
}
