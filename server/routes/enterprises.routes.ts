/*
 * Answers read-only questions about teams, members, units, rights and dictionary entries. Each
 * handler filters the station's data anew on every request and changes nothing.
 */
import type { FastifyInstance } from 'fastify';
import { STATION_TEAM } from '../data/people';
import type { StationContext } from '../station-context';
import { filters, hasBit, page } from '../support/query';

/** Under this key stand the teams of the station without the station itself. */
const STATION_TEAMS_KEY = 'QXBUR07001';

/** Teams, people, units, rights and the data dictionary. */
export function enterpriseRoutes(server: FastifyInstance, { data, currentUser }: StationContext): void {
  // The enterprise is not part of this path, so it must come from the prefix under which these
  // routes are registered.
  server.get<{ Params: { enterprise: string } }>('/teams', ({ params }) =>
    params.enterprise === STATION_TEAMS_KEY ? data.teams.filter((team) => team.id !== STATION_TEAM) : data.teams.rows,
  );

  server.get('/teams/MemberTeams', (request) => {
    // Without an id the question is about the signed-in user, known by the member id in the first
    // of their enterprises.
    const memberId = filters(request)['id'] ?? currentUser(request).enterprises[0]?.mid;
    // Somebody in two teams gets two rows, each with the account number held in that team.
    return data.teams.rows.flatMap((team) =>
      team.members
        .filter((member) => member.id === memberId)
        .map(({ accountNumber }) => ({ accountNumber, teamId: team.id, teamName: team.name })),
    );
  });

  server.get('/members/queryTeamUser', (request) => {
    const team = data.teams.get(filters(request)['teamId']);
    // An unknown team gives an empty list, and a member without a user account comes without a
    // userName.
    return (team?.members ?? []).map((member) => ({
      id: member.id,
      userName: data.users.get(member.accountNumber)?.userName,
      name: member.name,
    }));
  });

  server.get('/members/QueryAll', (request) => {
    const { key = '' } = filters(request);
    return page(
      data.members.filter((member) => member.name.includes(key)),
      filters(request),
    );
  });

  server.get('/enterprises/QueryAllV2', (request) => {
    const { key = '' } = filters(request);
    // Several rows may name the same organization; the map leaves one for each id, with the name
    // from the last row.
    const units = new Map(data.units.map(({ orgId, orgName }) => [orgId, { id: orgId, name: orgName }]));
    return page(
      [...units.values()].filter((unit) => unit.name.includes(key)),
      filters(request),
    );
  });

  server.get('/partners', () => []);

  server.get('/rigth', (request) => {
    // "a,b" asks for two departments; without the parameter no rights are returned.
    const departments = filters(request)['departmentId']?.split(',') ?? [];
    return data.rights.filter((right) => departments.includes(right.departmentId));
  });

  server.get('/baseData/dataDictionary', (request) => {
    const { type } = filters(request);
    return data.dictionary.filter((entry) => hasBit(type, entry.type));
  });
}
