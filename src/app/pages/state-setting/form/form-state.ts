import {
  ENG_STATE_STATUS_TYPE_LABELS,
  ENG_STATE_SUB_STATUS_LABELS,
  type EngStateRecord,
  EngStateSetStatus,
  EngStateStatusType,
} from '@api/records/eng-state.record';
import { sameId } from '@core/values/same-id';
import type { Choice } from '@shared/pickers';

/**
 * The form holds a task's state as one number: the sub-state of an engineering that is under construction, and the negated
 * `setStatus` of any other.
 */
export const FormState = {
  None: 0,
  Normal: 1,
  Terminated: -EngStateSetStatus.Terminated,
  Suspended: -EngStateSetStatus.Suspended,
  /** Has no button: only a stored task can be in it. */
  Other: -EngStateSetStatus.Other,
} as const;

type Kind = EngStateRecord['statusType'];

export const KINDS: Choice<EngStateStatusType>[] = [EngStateStatusType.Engineering, EngStateStatusType.Construction].map((value) => ({
  value,
  label: ENG_STATE_STATUS_TYPE_LABELS[value]!,
}));

const STATES: Record<number, Choice[] | undefined> = {
  [EngStateStatusType.Construction]: Object.entries(ENG_STATE_SUB_STATUS_LABELS).map(([code, label]) => ({ value: +code, label: label! })),
  [EngStateStatusType.Engineering]: [
    { value: FormState.Terminated, label: '终止' },
    { value: FormState.Suspended, label: '中止' },
    { value: FormState.Normal, label: '在建(正常在建)' },
  ],
};

/** The buttons of a kind; none while no kind is set. */
export function statesOf(kind: Kind): Choice[] | undefined {
  return STATES[Number(kind)];
}

/** What is left of a state when the user changes the kind: one that no button shows must not be saved unseen. */
export function stateUnder(kind: Kind, state: number): number {
  return statesOf(kind)?.some(({ value }) => value === state) ? state : FormState.None;
}

export function formStateOf({ setStatus, subStatus }: Pick<EngStateRecord, 'setStatus' | 'subStatus'>): number {
  return (sameId(setStatus, EngStateSetStatus.UnderConstruction) ? Number(subStatus) : -Number(setStatus)) || FormState.None;
}

export function statusFields(kind: Kind, state: number): Pick<EngStateRecord, 'setStatus' | 'subStatus'> {
  if (state > 0) return { setStatus: EngStateSetStatus.UnderConstruction, subStatus: state };
  return { setStatus: Math.abs(state) as EngStateSetStatus | 0, subStatus: sameId(kind, EngStateStatusType.Construction) ? state : null };
}
