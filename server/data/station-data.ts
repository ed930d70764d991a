import { makePeople } from './people.ts';

/** All that a station keeps. Each station has its own. */
export type StationData = ReturnType<typeof makeStationData>;

export function makeStationData() {
  return { ...makePeople() };
}
