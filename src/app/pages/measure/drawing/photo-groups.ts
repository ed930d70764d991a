/** The photos of a main-control target at a point. The business id is there only in a package that has one. */
export function valuePhotoGroup(batchType: number, bid: string | undefined, targetId: string, regionId: string, pointId: string): string {
  return `biz${batchType}${bid ? `-${bid}` : ''}-${targetId}-${regionId}-${pointId}`;
}

/** The photos of the finding at a camera point. */
export function findingPhotoGroup(batchType: number, regionId: string, libraryId: string, pointId: string): string {
  return `biz${batchType}-${regionId}-${libraryId}-${pointId}`;
}
