import { Pipe, PipeTransform } from '@angular/core';

/** What the filter reads of a project and of its engineerings. */
interface SupervisedProject {
  children?: readonly { extend?: { supervisionGroupId?: string | null } | null }[] | null;
}

/** Narrows a project tree to the projects with an engineering of one of the chosen supervision teams. */
@Pipe({ name: 'groupFilter' })
export class GroupFilterPipe implements PipeTransform {
  transform<T extends SupervisedProject>(nodes: T[] | null | undefined, ids?: string | null): T[] {
    if (!ids) return nodes ?? [];
    const chosen = ids.split(',');
    return (nodes ?? []).filter((node) =>
      node.children?.some(({ extend }) => {
        const groups = extend?.supervisionGroupId;
        return !!groups && chosen.some((id) => groups.includes(id));
      }),
    );
  }
}
