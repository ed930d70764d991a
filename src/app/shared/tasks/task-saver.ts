import { ElementRef, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Observable, Subject, switchMap } from 'rxjs';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { OneAtATime } from '../taps/one-at-a-time';

/** The server has confirmed a task whose page the user had left already: its list was read too early. */
export const savedLate = new Subject<void>();

/** How a page ends that writes a task to the server: send, wait for the answer, then close. A field of that page. */
export class TaskSaver {
  private readonly nav = inject(IonNav);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly taps = new OneAtATime();

  /** From the tap until the page has closed, or its request has failed. */
  get busy(): boolean {
    return this.taps.isBusy();
  }

  /** A request that fails leaves the page open with what was entered, and says so. A second tap meanwhile does nothing. */
  save(request: Observable<unknown>, failure = '保存失败'): void {
    this.taps.run(request.pipe(switchMap(() => this.close()))).subscribe({ error: CoreService.error(() => toast(failure)) });
  }

  /** Never another page that is on top by now. */
  private async close(): Promise<void> {
    const top = await this.nav.getActive();
    const list = top?.element === this.page.nativeElement && (await this.nav.getPrevious(top));
    if (list) await this.nav.popTo(list);
    else savedLate.next();
  }
}
