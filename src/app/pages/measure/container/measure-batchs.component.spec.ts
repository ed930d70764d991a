/*
 * Drives the frame through its public methods and reads the outcome from the tables of the local
 * package, the chooser and the page itself. Selections and saves are queued and run
 * asynchronously, so each test waits for an output, the panel data, a toast or the `done` callback
 * before it looks.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { firstValueFrom, throwError } from 'rxjs';
import { AuthService } from '@auth/auth.service';
import { hearToasts } from '@testing/toasts';
import { MeasureBatchsSelectComponent } from '../chooser/measure-batchs-select.component';
import { newPackage, row, selection } from '../testing';
import { MeasureBatchsComponent } from './measure-batchs.component';

describe('MeasureBatchsComponent', () => {
  function open() {
    TestBed.configureTestingModule({ providers: [{ provide: AuthService, useValue: { getRoleType: () => 64, current: () => null } }] });
    const local = newPackage();
    // An explicit false keeps `showsMap` from falling back to the library flags.
    local.config.map = false;
    const fixture = TestBed.createComponent(MeasureBatchsComponent);
    fixture.componentRef.setInput('local', local);
    fixture.detectChanges();
    const chooser: MeasureBatchsSelectComponent = fixture.debugElement.query(By.directive(MeasureBatchsSelectComponent)).componentInstance;
    return { local, chooser, container: fixture.componentInstance };
  }

  it('stores one matter after a double confirmation, and none that stayed empty', async () => {
    const { local, container } = open();
    const stored = async (...rows: ReturnType<typeof row>[]) => {
      container.data!.targetValues[0].values = rows;
      // `done` is also called when storing fails, so the counts read afterwards are the real
      // proof.
      await new Promise<void>((done) => container.save(done));
      return [await firstValueFrom(local.matters.findAll()), await firstValueFrom(local.batchs.findAll())].map(({ length }) => length);
    };
    const accepted = vi.fn();
    container.libSelected.subscribe(accepted);
    container.batchsSelected(selection([{}]));
    // Sent without waiting, so it queues behind the first and has to store that one's still empty
    // matter before it is accepted.
    container.batchsSelected(selection([{}]));
    await vi.waitFor(() => expect(accepted).toHaveBeenCalledTimes(2));
    // The calls run one after another on the same open matter: no rows store nothing, one row
    // stores one matter with one batch, and emptying it again removes both.
    expect([await stored(), await stored(row('a', ['1'])), await stored()]).toEqual([
      [0, 0],
      [1, 1],
      [0, 0],
    ]);
  });

  it.each([
    ['a form over the drawing', 'forms', true],
    ['a batch over the drawing', 'checks', true],
    ['nothing', undefined, false],
  ] as const)('keeps the second tap on a point that brings %s from it', async (_, panel, shielded) => {
    const { local, container } = open();
    container.batchsSelected(selection([{}]));
    const data = await vi.waitUntil(() => container.data);
    // The selection raises a shield of its own, which has to be gone or the last case would find
    // it.
    await vi.waitUntil(() => !document.querySelector('.tap-shield'));
    // Stands in for a point that opens a panel. The frame calls this before it reads the config,
    // so the panel already counts.
    if (panel) local.mapSelected = () => (local.config[panel] = true);
    container.mapSelected(data);
    expect(!!document.querySelector('.tap-shield')).toBe(shielded);
  });

  it('keeps its data and opens the chooser again when the matter can’t be stored', async () => {
    const { local, container, chooser } = open();
    const said = hearToasts();
    container.batchsSelected(selection([{}, {}]));
    const data = await vi.waitUntil(() => container.data);
    data.targetValues[0].values.push(row('a', ['1']));
    // Closed by hand, so that only the failure handler can account for the true below.
    chooser.isPopup = false;
    const failing = vi.spyOn(local.matters, 'addOrUpdate').mockReturnValue(throwError(() => new Error('full')));
    container.batchsSelected(selection([{}], { id: 'next' }));
    await vi.waitFor(() => expect(said).toEqual(['发生错误']));
    expect([container.data === data, chooser.isPopup]).toEqual([true, true]);

    // What is entered then, even for a target that was empty, is still part of the matter.
    failing.mockRestore();
    // The panel data is changed in place, so this row reaches the matter that the failed selection
    // left open.
    data.targetValues[1].values.push(row('a', ['2']));
    await new Promise<void>((done) => container.save(done));
    expect((await firstValueFrom(local.matters.findAll()))[0].libraries[0].targets).toHaveLength(2);
  });
});
