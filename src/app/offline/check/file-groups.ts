/** How the groups of all scene photos of an engineering begin. */
export function engineeringPhotoGroups(engineeringId: string): string {
  return `scene-${engineeringId}`;
}

/** How the groups of the photos of a project's cameras begin: without a dash. */
export function cameraPhotoGroups(projectId: string): string {
  return `scene${projectId}`;
}

/** The scene photos of a plan, whatever its type. */
export function scenePhotoGroup({ engineeringId, id }: { engineeringId: string; id: string }): string {
  return `${engineeringPhotoGroups(engineeringId)}-${id}`;
}

/** 项目运营图: the picture of a project's site. Takes the id of the project or of one of its engineerings. */
export function operationPictureGroup(projectId: string): string {
  return `${projectId.slice(0, 7)}-${projectId.slice(0, 15)}`;
}
