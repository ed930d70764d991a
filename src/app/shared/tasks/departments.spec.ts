import { choiceOf, departmentOf, departmentTree } from './departments';

describe('the departments of a station', () => {
  const teams = [
    { id: 'stray', name: '外部组', parentId: 'unknown' },
    { id: 'sub', name: '技术质量组', parentId: 'office' },
    { id: 'station', name: '监督站' },
    { id: 'one', name: '监督一组', parentId: 'station' },
    { id: 'office', name: '综合科', parentId: 'station' },
    { id: 'deep', name: '资料室', parentId: 'sub' },
    { id: 'bureau', name: '住建局', parentId: null },
    { id: 'law', name: '法规科', parentId: 'bureau' },
    { id: 'nameless', name: null, parentId: 'station' },
    { id: 'desk', name: '窗口', parentId: 'nameless' },
  ];

  it('are the teams below the first one without a parent', () => {
    expect(departmentTree(teams).map(({ id, children }) => [id, children.map((child) => child.id)])).toEqual([
      ['one', []],
      ['office', ['sub']],
      ['nameless', ['desk']],
    ]);
    expect([departmentTree(teams.slice(0, 2)), departmentTree(null)]).toEqual([[], []]);
  });

  it.each([
    ['office', { id: 'office', name: '综合科' }],
    ['sub', { id: 'sub', name: '综合科/技术质量组' }],
    ['desk', { id: 'desk', name: '窗口' }],
    ['deep', undefined],
    ['law', undefined],
    [null, undefined],
  ])('name the team %s as %j', (id, department) => {
    expect(departmentOf(choiceOf(departmentTree(teams), id))).toEqual(department);
  });
});
