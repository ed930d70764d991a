/*
 * Plays the server's API and file transfer in memory. Calls made through `api` and through `carry`
 * both end in `take`, which logs the request, runs the hook, throws a planned failure or looks up
 * the answer, and may then withhold that answer. API calls pass through `ask`, which turns the
 * outcome into an Observable, whereas `carry` settles a Promise. The arrays of rows are public, so
 * a test can fill them beforehand and inspect them afterwards.
 */
import { Observable, defer, of, throwError } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { EquipmentRecord } from '@api/records/equipment.record';
import type { FileRecord } from '@api/records/file.record';
import type { LibraryRecord } from '@api/records/library.record';
import type { PlanRecord } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { ProjectRecord } from '@api/records/project.record';
import type { ServerRoutineRecord } from '@api/records/routine.record';

interface StationRequest {
  /** Client and operation, such as businessPlan.putRoutine; files.upload and files.content for the files themselves. */
  name: string;
  args: any[];
}

interface Ided {
  id: string;
}

/** A server for unit tests: keeps what it is sent, remembers every request, and fails those that it is told to fail. */
export class FakeStation {
  readonly requests: StationRequest[] = [];
  /** Names of the requests that fail, each once. */
  failOnce: string[] = [];
  /** Names of the requests whose answer is lost, each once. */
  loseOnce: string[] = [];
  /** Runs before a request is answered. */
  before: (name: string) => void = () => undefined;

  /**
   * Merging or deleting rows puts a new array in place of the old one, so read the field again
   * after a request. `patchPlan` changes its plans in place instead.
   */
  plans: PlanRecord[] = [];
  routine: ServerRoutineRecord | null = null;
  problems: ProblemRecord[] = [];
  documents: EnforcementDocumentRecord[] = [];
  equipment: EquipmentRecord[] = [];
  projects: ProjectRecord[] = [];
  files: FileRecord[] = [];
  libraries: LibraryRecord[] = [];

  /** Answers of the operations; all others answer with an empty list. */
  private readonly answers: Record<string, (...args: any[]) => unknown> = {
    'businessPlan.getPlan': (_, __, ___, ____, wanted) => {
      const items = this.plans.filter(({ status }) => !wanted || status === wanted);
      return { items, totalNum: items.length };
    },
    'businessPlan.patchPlan': (_, id, part) => this.plans.filter((plan) => plan.id === id).forEach((plan) => Object.assign(plan, part)),
    'businessPlan.getRoutine': () => this.routine && { ...this.routine, problemRecoreds: this.problems },
    'businessPlan.putRoutine': (_, id, body) => (this.routine = { ...this.routine, ...body, id }),
    'businessProblem.postProblemRecoreds': (_, rows) => (this.problems = merged(this.problems, rows)),
    'businessPlan.getDocuments': () => this.documents,
    'businessPlan.postDocument': (_, rows) => (this.documents = merged(this.documents, rows)),
    'routineSupervision.queryEquipment': () => this.equipment,
    'routineSupervision.patchEquipment': (_, __, rows) => (this.equipment = merged(this.equipment, rows)),
    'libraries.query': () => this.libraries,
    'regions.projects': () => this.projects,
    'regions.projectsGet': (_, id) => this.projects.find((project) => project.id === id),
    'regions.projectsPatch': (_, id, body) => (this.projects = merged(this.projects, [{ ...body, id }])),
    'files.query': (group) => this.files.filter((file) => file.group === group),
    'files.get': (id) => this.files.find((file) => file.id === id || file.uniqueId === id),
    'files._delete': (id) => (this.files = this.files.filter((file) => file.id !== id)),
  };

  /**
   * No client or operation has to be declared: two property reads give a callable function, and a
   * name without an entry in `answers` yields an empty list.
   */
  readonly api = new Proxy({}, { get: (_, client: string) => this.client(client) }) as ApiRegistry;

  /** Takes and gives the contents of files. */
  readonly carry = async (address: string, init: RequestInit): Promise<Response> => {
    if (init.method !== 'POST') {
      this.take('files.content', [address]);
      return new Response('content');
    }
    const record = Object.fromEntries(init.body as FormData) as unknown as FileRecord;
    // Only the id is logged, not the content. A name in `failOnce` throws here, before the record
    // is stored.
    this.take('files.upload', [record.id]);
    this.files = merged(this.files, [record]);
    return new Response('null');
  };

  /** Answers an operation in another way. */
  answer(name: string, give: (...args: any[]) => unknown): void {
    this.answers[name] = give;
  }

  /** The requests since the last call. */
  takeRequests(): StationRequest[] {
    // Empties the array in place, so a second call right away returns an empty list.
    return this.requests.splice(0);
  }

  private client(client: string): unknown {
    return new Proxy(
      {},
      {
        // `defer` asks nothing until someone subscribes and asks anew for each subscription, so a
        // retry is logged as a further request.
        get:
          (_, operation: string) =>
          (...args: unknown[]): Observable<unknown> =>
            defer(() => this.ask(`${client}.${operation}`, args)),
      },
    );
  }

  protected ask(name: string, args: unknown[]): Observable<unknown> {
    try {
      // The copy keeps callers from changing the station's rows through an answer.
      return of(structuredClone(this.take(name, args)));
    } catch (error) {
      return throwError(() => error);
    }
  }

  protected take(name: string, args: unknown[]): unknown {
    // Logged before anything can fail, so failed requests count too. The copy preserves the
    // arguments as they were when sent, even if the caller changes them later.
    this.requests.push({ name, args: structuredClone(args) });
    this.before(name);
    // Throws before the handler runs, so the stored rows stay untouched. The filter drops every
    // entry of that name: listing it twice still fails once.
    if (this.failOnce.includes(name)) {
      this.failOnce = this.failOnce.filter((other) => other !== name);
      throw new Error(`${name} failed`);
    }
    const answer = (this.answers[name] ?? (() => []))(...args);
    // The handler has already run, so its changes remain although the caller gets an error. A
    // repeated request therefore meets rows that are already stored.
    if (this.loseOnce.includes(name)) {
      this.loseOnce = this.loseOnce.filter((other) => other !== name);
      throw new Error(`The answer of ${name} is lost`);
    }
    return answer;
  }
}

/**
 * Neither input is changed. Stored rows keep their order and the fields that weren't sent, and new
 * rows follow: `{id: '1', a: 1, b: 2}` merged with `{id: '1', a: 3}` and `{id: '2'}` gives `{id:
 * '1', a: 3, b: 2}`, then `{id: '2'}`.
 */
export function merged<T extends Ided>(stored: T[], sent: T[]): T[] {
  const known = stored.map((row) => ({ ...row, ...sent.find(({ id }) => id === row.id) }));
  return [...known, ...sent.filter(({ id }) => !stored.some((row) => row.id === id))];
}
