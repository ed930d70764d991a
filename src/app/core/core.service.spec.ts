/*
 * Checks the static helpers for ids, JSON, copies and decimal sums, and then the loading of packed
 * scripts. The helpers are called directly, while the loading goes through an injected service
 * with the global fetch replaced. The loading tests expect failures, so no script is run here.
 */
import { TestBed } from '@angular/core/testing';
import { gzipSync } from 'fflate';
import { PbfWriter } from 'pbf';
import { firstValueFrom } from 'rxjs';
import { CoreService } from './core.service';

const { math } = CoreService;

describe('core service', () => {
  it('makes ids with a running number from 0 to 19', () => {
    // 41 ids make two full rounds of 20 and one more. The counter is static and may start
    // anywhere, so neighbours are compared instead of fixed numbers.
    const ids = Array.from({ length: 41 }, () => CoreService.uuid());
    expect(new Set(ids).size).toBe(41);
    const numbers = ids.map((id) => Number(/^(\d+)-[0-9a-f]{12}4[0-9a-f]{3}[89ab][0-9a-f]{15}$/.exec(id)![1]));
    expect(numbers.slice(1).every((number, index) => number === (numbers[index] + 1) % 20)).toBe(true);
  });

  it('writes an object at its first place only, and an array each time', () => {
    const [shared, list] = [{ x: 1 }, [1]];
    const root = { a: shared, b: shared, list, again: list, self: {} };
    root.self = root;
    // The key b is dropped because its object was already written under a, and self because the
    // root was written first.
    expect(CoreService.stringify(root)).toBe('{"a":{"x":1},"list":[1],"again":[1]}');
  });

  it('copies plain data deeply, whatever stands in it', () => {
    class Base {
      inherited = 1;
    }
    // The property of made sits on its prototype. The copy is a plain object that has it as its
    // own.
    const row: Record<string, unknown> = { when: new Date(5), list: [{ a: 1 }, null], made: Object.create(new Base()) };
    row['self'] = row;
    const copy = CoreService.copy(row);
    expect(copy).toEqual({ when: new Date(5), list: [{ a: 1 }, null], made: { inherited: 1 }, self: copy });
    expect([copy['when'] === row['when'], copy['self'] === copy, CoreService.copy(row, false) === row]).toEqual([false, true, true]);
  });

  // Plain floating point gives 0.30000000000000004 for 0.1 + 0.2 and 2.9999999999999996 for 0.3 /
  // 0.1; toBe lets no such rest pass. Null and text that is no number add nothing.
  it.each([
    [math.add(), 0],
    [math.add(0.1, 0.2), 0.3],
    [math.add(69.51, 7.32), 76.83],
    [math.add(1, 2, 3.5), 6.5],
    [math.add('1.5', null, 'text'), 1.5],
    [math.sub(1, 0.9), 0.1],
    [math.mul(), 0],
    [math.mul(3), 3],
    [math.mul(0.1, 3), 0.3],
    [math.mul(1e-7, 3), 3e-7],
    [math.div(0.3, 1), 0.3],
    [math.div(0.3, 0.1), 3],
    [math.div(1, 0), Infinity],
  ])('counts as people do: %d', (result, expected) => expect(result).toBe(expected));

  describe('packed scripts', () => {
    // The script lies in field 2. Fields 1 and 9 stand around it to show that the reader passes
    // over the others.
    const pack = (script: Uint8Array) => {
      const message = new PbfWriter();
      message.writeVarintField(1, 7);
      message.writeBytesField(2, script);
      message.writeBytesField(9, new Uint8Array(3));
      return message.finish();
    };
    let answer: Response;
    // The answer is read at the time of the call, so a test can exchange it between two loads.
    const fetched = vi.fn(async () => answer);

    beforeEach(() => vi.stubGlobal('fetch', fetched.mockClear()));
    afterEach(() => vi.unstubAllGlobals());

    it('are unpacked from their message', async () => {
      const { unpackScript } = await import('./packed-resource');
      expect(unpackScript(pack(gzipSync(new TextEncoder().encode('地图 = 1'))))).toBe('地图 = 1');
    });

    it('are read again after a failure', async () => {
      const core = TestBed.inject(CoreService);
      answer = new Response('error page', { status: 500 });
      await expect(firstValueFrom(core.require('shared/res.pbf'))).rejects.toThrow('500');
      // The status is fine this time, but the bytes are no valid message, so unpacking fails. A
      // path is remembered after a successful run only, hence the second fetch.
      answer = new Response(pack(new Uint8Array([1, 2, 3])).slice());
      await expect(firstValueFrom(core.require('shared/res.pbf'))).rejects.toThrow();
      expect(fetched).toHaveBeenCalledTimes(2);
    });

    it('come from this application alone', async () => {
      const core = TestBed.inject(CoreService);
      await expect(firstValueFrom(core.require('https://other.example/res.pbf'))).rejects.toThrow('not a script of this application');
      // The path is compared with the fixed list before anything is read.
      expect(fetched).not.toHaveBeenCalled();
    });
  });
});
