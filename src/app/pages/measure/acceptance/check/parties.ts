import type { CoreBatchRecord, PartyFields } from '@api/records/batch.record';

/** Where a summary keeps the last check of each party. The owner's pass rate is named unlike its other fields. */
export const PARTIES = {
  supervision: { result: 'superResult', rate: 'superResultPercent', date: 'superDate', times: 'superTimes' },
  builder: { result: 'mainResult', rate: 'mainResultPercent', date: 'mainDate', times: 'mainTimes' },
  third: { result: 'thirdResult', rate: 'thirdResultPercent', date: 'thirdDate', times: 'thirdTimes' },
  owner: { result: 'partyAResult', rate: 'partyResultPercent', date: 'partyADate', times: 'partyATimes' },
} as const satisfies Record<string, Record<string, keyof PartyFields>>;
export type Party = (typeof PARTIES)[keyof typeof PARTIES];

export const RoleType = { Supervision: 1, Builder: 2, Third: 4, Owner: 8, Management: 64 } as const;

export const CheckResult = { Pass: '1', Fail: '4' } as const;

/** As whom a user checks. */
export interface Role {
  type: number;
  /** None for a role type that is no party's: its checks leave the summary's fields alone. */
  party?: Party;
  /** Stands for the role in the group of its attachments. */
  part: number;
}

const { supervision, builder, third, owner } = PARTIES;
const PARTY_OF: Readonly<Record<number, Party | undefined>> = {
  1: supervision,
  2: builder,
  4: third,
  8: owner,
  16: owner,
  32: owner,
  64: owner,
  128: owner,
};

export function roleOf(type: number): Role {
  return { type, party: PARTY_OF[type], part: Math.min(type, RoleType.Owner) };
}

/** In the second entry the owner's management (工程管理部) checks in the place of the third party. */
export function roleInSecondEntry(type: number): Role {
  const role = roleOf(type);
  return role.party && type >= RoleType.Management ? { type, party: third, part: RoleType.Management } : role;
}

/** The batch was made or checked on this device. */
export function isCheckedHere({ s, bak }: CoreBatchRecord): boolean {
  return !!s || !!bak;
}

/** The supervision has found the batch without its self-check, which can't be made up for. */
export function isBarred({ tags }: CoreBatchRecord, roleType: number): boolean {
  return roleType === RoleType.Builder && tags === '0';
}
