import type { ProjectStatusRecord } from '@api/records/project.record';
import type { ProjectMarkerRecord } from '@shared/maps';

/** The ids of groups of projects have this length; their projects' ids begin with them. */
const GROUP_ID_LENGTH = 10;

/** One marker for each listed project that has a place on the map. */
export function projectMarkers(
  projects: readonly { id: string }[],
  statuses: readonly ProjectStatusRecord[] | null,
): ProjectMarkerRecord[] {
  const byId = new Map((statuses ?? []).map((row) => [String(row.id), row]));
  return projects.flatMap((project) => {
    const row = byId.get(String(project.id));
    if (!row?.latitudeAndLongitude) return [];
    const [longitude, latitude] = row.latitudeAndLongitude.split(',').map(Number);
    if (!Number.isFinite(longitude) || !Number.isFinite(latitude)) return [];
    const { id, name, status } = row;
    return [{ id, name, status, latlng: [latitude, longitude], extends: 0, show: true, tag: { status } }];
  });
}

export const isGroup = ({ id }: ProjectMarkerRecord): boolean => id.length === GROUP_ID_LENGTH;

/** The same markers, of which only those of the group with one of the given statuses show; null when that is none. */
export function showGroup(
  markers: readonly ProjectMarkerRecord[],
  group: ProjectMarkerRecord,
  statuses: readonly string[],
): ProjectMarkerRecord[] | null {
  const inGroup = ({ id, status }: ProjectMarkerRecord) => id !== group.id && id.startsWith(group.id) && statuses.includes(String(status));
  return markers.some(inGroup) ? markers.map((marker) => ({ ...marker, show: inGroup(marker) })) : null;
}
