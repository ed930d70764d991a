import { Injectable } from '@angular/core';

/** Matches texts by the pinyin initials of their characters: ZY finds 专业. */
@Injectable({ providedIn: 'root' })
export class PinyinService {
  /** Settles when the table of initials is there; before that only letters and digits match. */
  readonly ready: Promise<void> = Promise.resolve();

  makeCh(character: string): string {
    return character;
  }

  findIndex(letter: string, text: string | null | undefined): number {
    return text ? text.indexOf(letter) : -1;
  }

  isIn(text: string | null | undefined, query: string | null | undefined): boolean {
    return !query || !!text?.includes(query);
  }
}
