import type { FastifyInstance } from 'fastify';
import { DIRECTOR_TEAM, STATION_TEAM } from '../data/people.ts';
import type { StationContext } from '../station.ts';
import { filters } from '../support/query.ts';

/** Under this key stand the teams of the station alone, without its head and offices. */
const STATION_TEAMS_KEY = 'QXBUR07001';

/** Teams, people and rights. */
export function enterpriseRoutes(server: FastifyInstance, { data, currentUser }: StationContext): void {
  const E = '/api/v2/enterprise/:enterprise';

  server.get<{ Params: { enterprise: string } }>(`${E}/teams`, ({ params }) =>
    params.enterprise === STATION_TEAMS_KEY ? data.teams.filter((team) => team.id !== STATION_TEAM && team.id !== DIRECTOR_TEAM) : data.teams.rows,
  );

  server.get(`${E}/teams/MemberTeams`, (request) => {
    const memberId = filters(request)['id'] ?? currentUser(request).enterprises[0]?.mid;
    return data.teams.rows.flatMap((team) =>
      team.members
        .filter((member) => member.id === memberId)
        .map(({ accountNumber }) => ({ accountNumber, teamId: team.id, teamName: team.name })),
    );
  });

  server.get(`${E}/members/queryTeamUser`, (request) => {
    const team = data.teams.get(filters(request)['teamId']);
    return (team?.members ?? []).map((member) => {
      const user = data.users.get(member.accountNumber);
      return { id: member.id, userName: user?.userName, name: member.name };
    });
  });

  server.get(`${E}/rigth`, (request) => {
    const departments = (filters(request)['departmentId'] ?? '').split(',');
    return data.rights.filter((right) => departments.includes(right.departmentId));
  });
}
