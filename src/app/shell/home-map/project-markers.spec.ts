/*
 * Tests how markers are made from projects and statuses, and how a group is singled out by the
 * beginning of its id. The `status` helper builds a server row whose place is a text with the
 * longitude first.
 */
import type { ProjectStatusRecord } from '@api/records/project.record';
import { projectMarkers, showGroup } from './project-markers';

const status = (id: string, place: string | null, level: ProjectStatusRecord['status'] = 1): ProjectStatusRecord => ({
  id,
  name: `项目${id}`,
  status: level,
  latitudeAndLongitude: place,
});

describe('projectMarkers', () => {
  it('puts the listed projects that have a place on the map, latitude first', () => {
    // B precedes A here but follows it in the statuses, so the result shows that the projects set
    // the order. A single number such as 116.4 gives no latitude and drops the project.
    const listed = [{ id: 'B' }, { id: 'A' }, { id: 'without a status' }, { id: 'without a place' }, { id: 'misplaced' }];
    const statuses = [
      status('A', '116.4,39.9', 4),
      status('B', '116.5,40'),
      status('C', '1,2'),
      status('without a place', ''),
      status('misplaced', '116.4'),
    ];
    expect(projectMarkers(listed, statuses).map(({ id, latlng, status, show }) => [id, latlng, status, show])).toEqual([
      ['B', [40, 116.5], 1, true],
      ['A', [39.9, 116.4], 4, true],
    ]);
  });
});

describe('showGroup', () => {
  const group = 'QXBUR07100';
  const markers = projectMarkers(
    [{ id: group }, { id: `${group}1` }, { id: `${group}2` }, { id: 'QXBUR072001' }],
    [status(group, '1,1'), status(`${group}1`, '1,1'), status(`${group}2`, '1,1', 4), status('QXBUR072001', '1,1')],
  );

  it('leaves only the projects of the group with one of the levels', () => {
    // The group's own marker is hidden although its id matches itself, the second project because
    // level 4 is not selected, and the last because its id begins differently.
    expect(showGroup(markers, markers[0], ['1', '2'])?.map(({ show }) => show)).toEqual([false, true, false, false]);
  });

  it('changes nothing for a group that would show nothing', () => {
    expect(showGroup(markers, markers[0], ['2'])).toBeNull();
    expect(markers.every(({ show }) => show)).toBe(true);
  });
});
