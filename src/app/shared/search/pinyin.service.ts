import { Injectable } from '@angular/core';

const FIRST = 0x4e00;
const LAST = 0x9fa5;

/** Matches texts by the pinyin initials of their characters: ZY finds 专业. */
@Injectable({ providedIn: 'root' })
export class PinyinService {
  /** The usual initial of every character from U+4E00 to U+9FA5, in code order; empty until `ready`. */
  fPy = '';
  /** All initials of the characters that have several readings, by character code. */
  readonly md: Record<number, string> = {};
  /** The initials of every character as a set of bits, by character code, so that thousands of names are searched within a frame. */
  private readonly sets = new Uint32Array(0x10000);

  /** Settles when the initials are there: they load apart from the app's start. Until then only letters and digits match. */
  readonly ready: Promise<void> = this.load();

  /** All initials of a character; one that has none stands for itself. */
  makeCh(character: string): string {
    const code = character.charCodeAt(0);
    return code < FIRST || code > LAST ? character : (this.md[code] ?? this.fPy.charAt(code - FIRST));
  }

  /** The first place in the text whose initials hold the letter, or -1. */
  findIndex(letter: string, text: string | null | undefined): number {
    return (text ?? '').split('').findIndex((character) => this.makeCh(character).includes(letter));
  }

  isIn(text: string | null | undefined, query: string | null | undefined): boolean {
    return !query || (!!text && this.matcher(query)(text));
  }

  /**
   * Tells of any text whether it holds the query as initials in a row, from the first character on that can begin it;
   * no other start is tried.
   */
  matcher(query: string): (text: string) => boolean {
    const letters = query
      .toUpperCase()
      .split('')
      .map((letter) => letter.charCodeAt(0));
    if (letters.some((letter) => letter >= FIRST && letter <= LAST)) return () => false;
    const sets = this.sets;
    const bits = letters.map(bitOf);
    const [first] = letters;
    const [firstBit] = bits;
    return (text) => {
      const last = text.length - letters.length;
      for (let start = 0; start <= last; start++) {
        const code = text.charCodeAt(start);
        if (code !== first && !(sets[code] & firstBit)) continue;
        for (let index = 1; index < letters.length; index++) {
          const next = text.charCodeAt(start + index);
          if (next !== letters[index] && !(sets[next] & bits[index])) return false;
        }
        return true;
      }
      return false;
    };
  }

  private async load(): Promise<void> {
    const [{ USUAL_INITIALS }, { SEVERAL_INITIALS }] = await Promise.all([import('./usual-initials'), import('./several-initials')]);
    for (const [, character, letters] of SEVERAL_INITIALS.matchAll(/([^A-Z])([A-Z]+)/g)) this.md[character.charCodeAt(0)] = letters;
    this.fPy = USUAL_INITIALS;
    this.sets.set(
      Array.from(USUAL_INITIALS, (letter, index) => bitsOf(this.md[FIRST + index] ?? letter)),
      FIRST,
    );
  }
}

/** The letters A to Z have a bit each; nothing else is an initial. */
function bitOf(letter: number): number {
  return letter >= 65 && letter <= 90 ? 1 << (letter - 65) : 0;
}

function bitsOf(letters: string): number {
  let bits = 0;
  for (let index = 0; index < letters.length; index++) bits |= bitOf(letters.charCodeAt(index));
  return bits;
}
