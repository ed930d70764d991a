import dayjs from 'dayjs';
import type { EquipmentRecord } from '@api/records/equipment.record';
import { dayText } from '@core/values/day-text';

export const StateColour = { Fine: '#108EE9', DueSoon: 'orange', Overdue: 'red' } as const;
export type StateColour = (typeof StateColour)[keyof typeof StateColour];

const WARNING_MONTHS = 2;

/** The colour of a machine's number in the list. */
export function stateColour(machine: EquipmentRecord, now: Date): StateColour {
  if (instant(machine.demolitionTime)) return StateColour.Fine;
  const lifeEnd = endOfLife(machine);
  if (lifeEnd && lifeEnd < now) return StateColour.Overdue;
  const deadlines = [machine.fzQ1InspectionDeadline, machine.fzQ2InspectionDeadline, machine.inspectionReportEndDate].map(instant);
  const isDueBefore = (moment: Date) => deadlines.some((deadline) => deadline && deadline < moment);
  if (isDueBefore(now)) return StateColour.Overdue;
  return isDueBefore(dayjs(now).add(WARNING_MONTHS, 'month').toDate()) ? StateColour.DueSoon : StateColour.Fine;
}

/**
 * The editor's badge 超期. Unlike the colour it counts in local days: it shows from the day after the anniversary, and the
 * anniversary of 29 February is the 28th.
 */
export function isPastLife(machine: EquipmentRecord, today: string): boolean {
  const [produced, years] = [dayText(machine.productionDate || null), yearsOfLife(machine)];
  return !!produced && years !== undefined && dayjs(produced).add(years, 'year').isBefore(today);
}

/** The anniversary of 29 February is 1 March. */
function endOfLife(machine: EquipmentRecord): Date | undefined {
  const [end, years] = [instant(machine.productionDate), yearsOfLife(machine)];
  if (!end || years === undefined) return undefined;
  end.setFullYear(end.getFullYear() + years);
  return end;
}

/** The number 0 stands for none, a typed "0" for no years. */
function yearsOfLife({ allowUseLife }: EquipmentRecord): number | undefined {
  const years = allowUseLife && String(allowUseLife).trim() ? Number(allowUseLife) : NaN;
  return Number.isFinite(years) ? Math.trunc(years) : undefined;
}

/** A day without a time begins at 00:00 UTC. */
function instant(date: string | null | undefined): Date | undefined {
  return date && dayText(date) ? new Date(date) : undefined;
}
