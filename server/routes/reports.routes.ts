import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { LawEnforcementCountRecord, ReportCountsRecord } from '@api/records/report.record';
import type { Figure, UnitFigures } from '../data/reports';
import type { StationContext } from '../station-context';
import { DAY, day } from '../support/dates';
import { filters } from '../support/query';

const RELAYED_REPORT =
  /^api\/v2\/sourceExtension\/DataSync\/Business\/QueryJQXReport\?enterpriseId=HVQXD01001&dateSt=(\d{4}-\d\d-\d\d)&dateEd=(\d{4}-\d\d-\d\d)$/;

/** The statistics of the station, and those of the district that it relays. */
export function reportRoutes(server: FastifyInstance, { data }: StationContext): void {
  server.get('/reportAJ/SecurityReport', (request) => counts(data.securityReport, request));
  server.get('/reportAJ/SuperviseReport', (request) => counts(data.superviseReport, request));

  // Answers the one known address in the other server's place, and never asks anyone.
  server.get('/redirect', (request, reply) => {
    const [, start, end] = RELAYED_REPORT.exec(filters(request)['redirectUrl'] ?? '') ?? [];
    if (!start) return reply.code(400).send({ message: '不支持的中转地址' });
    if (start > day()) return [];
    return data.lawEnforcementReport.flatMap(({ textName, teams }, index): LawEnforcementCountRecord[] => {
      const ofTeams = teams.map(({ teamId, figure }) => ({ teamId, counts: inRange(figure, start, end) }));
      const district = { teamId: 'HV', counts: total(ofTeams.map(({ counts }) => counts)) };
      return [district, ...ofTeams].map((item) => ({ ...item, textName, dataType: index + 1 }));
    });
  });
}

function counts(units: UnitFigures[], request: FastifyRequest): ReportCountsRecord {
  const { DateTimeSt: start = day(6), DateTimeEd: end = day() } = filters(request);
  if (start > day()) return { items: [] };
  const items = units.flatMap(({ id, name, figures }) =>
    figures.map((figure, index) => ({ id, name, dataType: index + 1, counts: inRange(figure, start, end) })),
  );
  return { items };
}

/** Grows with the length of the range, and differs from one week to the next. */
function inRange(figure: Figure, start: string, end: string): Figure {
  if (typeof figure === 'string' || !figure) return figure;
  const [first, last] = [start, end].map((text) => Date.parse(text) / DAY);
  return Math.ceil((figure * Math.max(last - first + 1, 1)) / 7) + (first % 3);
}

/** A rate is not added up. */
function total(figures: Figure[]): Figure {
  return figures.reduce((sum, figure) => (typeof figure === 'string' ? figure : Number(sum) + figure), 0);
}
