/*
 * Pins down what a finished state setting sends to its approver and when it changes the state of
 * its engineering. A minimal task is overlaid with a few fields, passed through `handedOver` and
 * then through JSON, so the expectations meet the record as the server would receive it. The link
 * test and the last test call the functions directly, since markup and an undefined result need no
 * such round trip.
 */
import type { EngStateRecord, WorkflowFlowModule } from '@api/records/eng-state.record';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { engineeringUpdate, handedOver } from './hand-off';

describe('the hand-off of a state setting', () => {
  const task: EngStateRecord = { id: 'S9', projectId: 'P1', engineeringId: 'E1', engineeringName: '引桥', status: 1 };
  /** As it travels. */
  const sent = (fields: Partial<EngStateRecord>) =>
    JSON.parse(JSON.stringify(handedOver({ ...task, ...fields }, [], { starAppUser: 'lg' }))) as Required<EngStateRecord>;

  it('tells nothing that an untouched task lacks', () => {
    const flowTitle = `状态设置-引桥-${dayText(new Date())}`;
    const flowModule = { flowTitle, flName: '引桥', flSubmitInfo: '', starAppUser: 'lg', flStatus: 1, fileHtml: '' };
    // The two states differ on purpose: `flStatus` repeats the 1 that the task had before, while
    // the outer `status` is already 4. `FlStatusName` and the dates are undefined for this task,
    // so JSON drops their keys.
    expect(sent({})).toEqual({ ...task, status: 4, postWorkFlow: 1, flowModule });
  });

  // Each pair holds the changed fields and the part of `flowModule` they lead to. State 8 appends
  // the remark to its label, and a null remark leaves the bare dash. A null date stays null
  // instead of being formatted.
  it.each<[Partial<EngStateRecord>, Partial<WorkflowFlowModule>]>([
    [
      { setStatus: 2, remark: '旧的说明', isAllDone: 0, status: 8 },
      { FlStatusName: '中止', flIsComplete: '否', flStatus: 8 },
    ],
    [
      { setStatus: 8, remark: '施工原因', isAllDone: 1 },
      { FlStatusName: '其他-施工原因', flIsComplete: '是' },
    ],
    [{ setStatus: 8, remark: null }, { FlStatusName: '其他-' }],
    [
      { constructFinishTime: null, settingDate: '2026-03-07T09:30:00' },
      { flSGCompleteDate: null, flDate: '2026-03-07' },
    ],
  ])('tells of %j as %j', (fields, told) => expect(sent(fields).flowModule).toMatchObject(told));

  it('links the attachments so that neither name nor id becomes markup', () => {
    CoreService.nApi = 'https://station.example';
    // The `href` stands in single quotes, so a quote in the id has to arrive as %27 or it would
    // end the attribute. The null name checks that the link text becomes empty rather than "null".
    const files = [
      { uniqueId: 'a', name: `<b>&"'.jpg` },
      { uniqueId: `b'/><i>`, name: null as never },
    ];
    expect(handedOver(task, files, {}).flowModule?.fileHtml).toBe(
      `<a download href='https://station.example/api/v2/files/a/content'>&lt;b&gt;&amp;&quot;&#39;.jpg</a><br>` +
        `<a download href='https://station.example/api/v2/files/b%27%2F%3E%3Ci%3E/content'></a>`,
    );
  });

  // `Number` turns null into 0 and undefined into NaN; neither is a key of the state labels, so
  // there is no update to send.
  it.each([0, null, undefined] as const)('leaves the engineering alone where the state is %s', (setStatus) => {
    expect(engineeringUpdate({ ...task, setStatus })).toBeUndefined();
  });
});
