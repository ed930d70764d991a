/*
 * Turns the register of sites into a tree of regions, plus the drawings that belong to its
 * buildings. makeRegions works from the inside out: building creates storeys and rooms, the
 * projects take the buildings as children, and the company region encloses them all. Drawings are
 * then derived from the finished projects.
 */
import type { ProjectRecord } from '@api/records/project.record';
import type { RegionDrawingRecord, RegionRecord } from '@api/records/region.record';
import type { FileStore } from '../support/file-store';
import { operationPicture } from './files';
import { REGION_ENTERPRISE, type Sites } from './sites';

export const RegionType = { Company: 1, Project: 2, Building: 4, Storey: 8, Floor: 64, Room: 256 } as const;
const STOREYS = 3;
const ROOMS = 2;

/** The sites as a tree of places: company, project, building, storey, room. */
export function makeRegions(sites: Sites, files: FileStore) {
  // Drops terminated sites and rows without register data. A project without engineerings stays,
  // with an empty list of children.
  const rows = sites.projects.filter((row) => !!row.extend && row.extend.status !== 1);
  const buildings = (project: ProjectRecord) => rows.filter((row) => row.parentId === project.id).map((row, index) => building(row, index));
  const projects = rows
    .filter((row) => !row.parentId)
    .map((row, index) => region(row.id, row.name, RegionType.Project, index, buildings(row)));
  const drawings = projects.flatMap(({ id, children }): RegionDrawingRecord[] => {
    // All buildings of a project share its one operation picture; a project without that file
    // gives no drawings.
    const plan = files.rows.find((file) => file.group === operationPicture(id));
    return plan
      ? children!.map((child) => ({
          id: `drawing-${child.id}`,
          regionId: child.id,
          drawingId: plan.id,
          drawingTypeId: 1,
          name: plan.name,
          polygon: null,
        }))
      : [];
  });
  return { regions: [region(REGION_ENTERPRISE, 'Kesmor区', RegionType.Company, 0, projects)], regionDrawings: drawings };
}

export function region(id: string, name: string, regionType: number, orderNo: number, children: RegionRecord[]): RegionRecord {
  return { id, name, regionType, orderNo, status: 2, role: 1, children };
}

export function building(
  { id, name }: Pick<ProjectRecord, 'id' | 'name'>,
  orderNo: number,
  storeyType: number = RegionType.Storey,
): RegionRecord {
  // Each level adds five digits to its parent's id, counted from 1: the second room on the first
  // storey ends in 0000100002 and is named 102室.
  const part = (parent: string, index: number) => parent + String(index + 1).padStart(5, '0');
  const storeys = Array.from({ length: STOREYS }, (_, storey) => {
    const storeyId = part(id, storey);
    const rooms = Array.from({ length: ROOMS }, (_, room) =>
      region(part(storeyId, room), `${storey + 1}0${room + 1}室`, RegionType.Room, room, []),
    );
    return region(storeyId, `${storey + 1}层`, storeyType, storey, rooms);
  });
  return region(id, name, RegionType.Building, orderNo, storeys);
}
