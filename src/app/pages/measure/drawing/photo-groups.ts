/** The photos of a main-control target at a point. The business id is there only in a package that has one. */
export function valuePhotoGroup(batchType: number, bid: string | undefined, targetId: string, regionId: string, pointId: string): string {
  return `biz${batchType}${bid ? `-${bid}` : ''}-${targetId}-${regionId}-${pointId}`;
}

/** The photos of the finding at a camera point. */
export function findingPhotoGroup(batchType: number, regionId: string, libraryId: string, pointId: string): string {
  return `biz${batchType}-${regionId}-${libraryId}-${pointId}`;
}

/** The photos by which a target is accepted at a point. */
export function formPhotoGroup(model: string, regionId: string, targetId: string, pointId: string): string {
  return `${model}-att-${regionId}-${targetId}-${pointId}`;
}

/** The attachments of one role's check of a batch. */
export function checkPhotoGroup(model: string, batchId: string, rolePart: number, matterId: string): string {
  return `${model}-att-${batchId}-${rolePart}-${matterId}`;
}

/** The photos at the place where a value of a check was found. */
export function positionPhotoGroup(batchId: string, regionId: string, libraryId: string, targetId: string, pointId: string): string {
  return `bizgx-${batchId}-${regionId}-${libraryId}-${targetId}-${pointId}`;
}
