import type { ProblemRecord } from '@api/records/problem.record';

export interface ProblemClass {
  name: string;
  problems: ProblemRecord[];
}

const NAMED_CLASSES = ['行为监督', '实体监督'];

/** The classes that have problems. One whose tags name both classes stands in both, one without tags in none. */
export function problemClasses(problems: readonly ProblemRecord[]): ProblemClass[] {
  const named = NAMED_CLASSES.map((name) => ({ name, problems: problems.filter(({ tags }) => tags?.includes(name)) }));
  const others = problems.filter(({ tags }) => tags && !NAMED_CLASSES.some((name) => tags.includes(name)));
  return [...named, { name: '其它', problems: others }].filter((group) => group.problems.length);
}
