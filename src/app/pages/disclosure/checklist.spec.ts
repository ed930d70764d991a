/*
 * Runs entries through `checklistOf`, `entriesOf` and `contentItems` in turn, the path they take
 * from the form to the checklist and back into storage.
 */
import { DISCLOSURE_DOCUMENTS } from '@api/records/disclosure.record';
import { type ContentEntry, checklistOf, contentItems, entriesOf } from './checklist';

describe('the checklist of a disclosure', () => {
  // The title differs from the table's on purpose: the expected texts carry the table's title, so
  // a stored one must not come through.
  const fixed = (contentId: number | string): ContentEntry => ({ contentId, content: 'an older title' });
  const typed = (content: string): ContentEntry => ({ contentId: '', content });
  const [first, second] = [`1:${DISCLOSURE_DOCUMENTS[1]}`, `2:${DISCLOSURE_DOCUMENTS[2]}`];

  it.each<[string, ContentEntry[] | null, string[]]>([
    ['nothing for nothing', null, []],
    ['the documents in their order, then the texts', [fixed('2'), typed('塔吊'), fixed('1')], [first, second, ':塔吊']],
    ['a document once, whether its id is a number or a text', [fixed(1), fixed('1')], [first]],
    ['no document that it does not know', [fixed('3')], []],
    ['blanks, but no empty text', [typed(''), { content: null as never }, { content: ' ' }], [': ']],
  ])('gives back %s', (_, entries, stored) => {
    // A typed text has an empty `contentId`, so 塔吊 comes out as `:塔吊`.
    const items = contentItems(entriesOf(checklistOf(entries)), 'D1');
    expect(items.map(({ contentId, content }) => `${contentId}:${content}`)).toEqual(stored);
  });

  it('leaves the entries of the form as they are', () => {
    const entries = [typed('塔吊')];
    // Without the copy that `checklistOf` makes of each typed entry, this would write into
    // `entries` too.
    checklistOf(entries).otherData[0].content = '基坑';
    expect(entries).toEqual([typed('塔吊')]);
  });
});
