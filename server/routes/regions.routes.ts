import type { FastifyInstance } from 'fastify';
import type { RegionRecord } from '@api/records/region.record';
import type { StationContext } from '../station-context';
import type { ById } from '../support/by-id';
import { filters, hasBit } from '../support/query';

/** The places of a site for measurements, and the drawings on which they lie. */
export function regionRoutes(server: FastifyInstance, { data }: StationContext): void {
  server.get('/regions', (request) => {
    const { parentId, regionType } = filters(request);
    return ofType(parentId ? (find(data.regions, parentId)?.children ?? []) : data.regions, regionType);
  });

  server.get<ById>('/regions/:id/darwings', ({ params }) => data.regionDrawings.filter((row) => row.regionId.startsWith(params.id)));

  server.get<ById>('/regions/:id/partners/unitDivision', ({ params }) =>
    data.regionPartners.filter(({ regions }) => regions?.some((id) => id?.startsWith(params.id))),
  );

  server.get<ById>('/regions/:id/partners/construction', ({ params }) =>
    data.constructionTeams.filter(({ divisions }) => divisions?.some(({ regionId }) => regionId?.startsWith(params.id))),
  );

  // The station has neither sections nor house layouts.
  for (const address of ['/regions/:id/sections', '/layout/regionAndLayout/:id', '/layout/drawings']) {
    server.get(address, () => []);
  }
}

/** Regions of the types that a mask names, down to the last one. */
function ofType(regions: RegionRecord[], mask: string | undefined): RegionRecord[] {
  return regions
    .filter(({ regionType }) => hasBit(mask, regionType))
    .map((region) => ({ ...region, children: ofType(region.children ?? [], mask) }));
}

function find(regions: RegionRecord[], id: string): RegionRecord | undefined {
  const region = regions.find((one) => id.startsWith(one.id));
  return !region || region.id === id ? region : find(region.children ?? [], id);
}
