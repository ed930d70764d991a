/** The scene photos of a plan, whatever its type. All photos of an engineering share the beginning up to its id. */
export function scenePhotoGroup({ engineeringId, id }: { engineeringId: string; id: string }): string {
  return `scene-${engineeringId}-${id}`;
}

/** 项目运营图: the picture of a project's site. Takes the id of the project or of one of its engineerings. */
export function operationPictureGroup(projectId: string): string {
  return `${projectId.slice(0, 7)}-${projectId.slice(0, 15)}`;
}
