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
  /** The initials of each character as a set of bits, so that a keystroke over thousands of names stays within a frame. */
  private bits = new Uint32Array(0);
  private query = '';
  private letters: number[] = [];

  /** Settles when the initials are there: they load apart from the app's start. Until then only letters and digits match. */
  readonly ready: Promise<void> = this.load();

  /** All initials of a character; one that has none stands for itself. */
  makeCh(character: string): string {
    const code = character.charCodeAt(0);
    return code < FIRST || code > LAST ? character : (this.md[code] ?? this.fPy.charAt(code - FIRST));
  }

  /** The first place in the text whose initials hold the letter, or -1. */
  findIndex(letter: string, text: string | null | undefined): number {
    return text ? this.next(letter.charCodeAt(0), text, 0, text.length) : -1;
  }

  /** Whether the text holds the query as initials in a row, from the first character on that can begin it; no other start is tried. */
  isIn(text: string | null | undefined, query: string | null | undefined): boolean {
    if (!query) return true;
    if (!text) return false;
    if (query !== this.query) this.prepare(query);
    const letters = this.letters;
    const start = this.next(letters[0], text, 0, text.length);
    if (start < 0 || start + letters.length > text.length) return false;
    for (let index = 1; index < letters.length; index++) {
      if (this.next(letters[index], text, start + index, start + index + 1) < 0) return false;
    }
    return true;
  }

  /** One query is asked of thousands of texts. */
  private prepare(query: string): void {
    const letters = query.toUpperCase();
    this.letters = Array.from({ length: letters.length }, (_, index) => letters.charCodeAt(index));
    this.query = query;
  }

  private next(letter: number, text: string, from: number, to: number): number {
    if (letter >= FIRST && letter <= LAST) return -1;
    const bits = this.bits;
    const bit = bitOf(letter);
    for (let index = from; index < to; index++) {
      const character = text.charCodeAt(index);
      if (character < FIRST || character > LAST ? character === letter : bits[character - FIRST] & bit) return index;
    }
    return -1;
  }

  private async load(): Promise<void> {
    const [{ USUAL_INITIALS }, { SEVERAL_INITIALS }] = await Promise.all([import('./usual-initials'), import('./several-initials')]);
    for (const [, character, letters] of SEVERAL_INITIALS.matchAll(/([^A-Z])([A-Z]+)/g)) this.md[character.charCodeAt(0)] = letters;
    this.fPy = USUAL_INITIALS;
    this.bits = Uint32Array.from(USUAL_INITIALS, (letter, index) => bitsOf(this.md[FIRST + index] ?? letter));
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
