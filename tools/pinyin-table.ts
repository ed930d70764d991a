/** Writes the usual pinyin initials that the search loads: `npx tsx tools/pinyin-table.ts`. */
import { writeFileSync } from 'node:fs';
import { pinyin } from 'pinyin-pro';

const FIRST = 0x4e00;
const LAST = 0x9fa5;

/** Rare characters that pinyin-pro lacks, or whose letter differs from the one that users are used to. */
const OWN_LETTERS =
  '丂Y丆M丌J丨S丬Z丱K丶D丷H乥H乲Z兙S兛Q兝F兞M兡B兣L兺F匁W厼E叾L哛F唜M唟Q喸P嗧J囕L夞W巼B怾Z旕Y朩D朰M栍S桛K椧M烪H猠D' +
  '瓧S瓩Q瓰F瓱M瓲D瓸B瓼L甅L硛Y硳C穒H縇X莻N虄S襨D覅F迲Q闏F黁N龥Y';

const own = new Map([...OWN_LETTERS.matchAll(/(.)([A-Z])/g)].map(([, character, letter]) => [character, letter]));
let letters = '';
for (let code = FIRST; code <= LAST; code++) {
  const character = String.fromCharCode(code);
  letters += own.get(character) ?? pinyin(character, { toneType: 'none' })[0].toUpperCase();
}
if (!/^[A-HJ-TW-Z]{20902}$/.test(letters)) throw new Error('A character has no initial');

writeFileSync(
  new URL('../src/app/shared/search/usual-initials.ts', import.meta.url),
  `/** The usual pinyin initial of every character from U+4E00 to U+9FA5, written by tools/pinyin-table.ts. */
export const USUAL_INITIALS =
  '${letters}';
`,
);
