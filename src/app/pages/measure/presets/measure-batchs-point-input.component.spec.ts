/*
 * Drives the panel through its public methods, on a point of the server with the value 2900, and
 * reads the results from the point itself.
 */
import { TestBed } from '@angular/core/testing';
import { AuthService } from '@auth/auth.service';
import { MeasureBatchsPointInputComponent } from './measure-batchs-point-input.component';

describe('MeasureBatchsPointInputComponent', () => {
  // The marker is old, so a role type below 64 would have every key and arrow refused.
  function choose(aliasName: string) {
    TestBed.overrideProvider(AuthService, { useValue: { getRoleType: () => 64 } });
    const fixture = TestBed.createComponent(MeasureBatchsPointInputComponent);
    const point = { aliasName, extend: '2900' };
    fixture.componentRef.setInput('marker', { point, old: true });
    fixture.detectChanges();
    return { point, panel: fixture.componentInstance };
  }

  // The first digit replaces 2900, while 'x' shortens it to 290. A sign alone holds no number and
  // leaves the value empty.
  it.each([
    [['1', '.', '5'], '1.5'],
    [['+/-', '5'], '-5'],
    [['.', '5', '0'], '0.5'],
    [['x'], '290'],
    [['+/-'], ''],
  ])('makes of the keys %j the value "%s"', (keys, value) => {
    const { point, panel } = choose('客厅');
    for (const key of keys) panel.onKey(key);
    expect(point.extend).toBe(value);
  });

  it('renames a point only by the arrows, which stop at the first room', () => {
    const { point, panel } = choose('储藏室');
    // 储藏室 is not among the rooms, so the index stays at 0, and one step back is held there: 厨房.
    panel.onKey('1');
    expect(point.aliasName).toBe('储藏室');
    panel.addOrminus(-1);
    expect(point.aliasName).toBe('厨房');
  });
});
