/*
 * Shows the slides and hands over to the work desktop, after storing a flag in localStorage either
 * at the last slide or on the way to the login.
 */
import { Component, inject } from '@angular/core';
import { PAGE } from '@shared/page';
import { WorkDesktop } from './work-desktop';

/** Three pictures for a first start. */
@Component({ selector: 'walkthrough-page', imports: [PAGE], templateUrl: './walkthrough.page.html', styleUrl: './walkthrough.page.scss' })
export class WalkthroughPage {
  readonly slides = [
    { text: '项目离线包 节省流量', picture: './assets/images/guide-page1.png' },
    { text: '指标合并测量 提升效率', picture: './assets/images/guide-page2.png' },
    { text: '专属角色标注 一目了然', picture: './assets/images/guide-page3.png' },
  ];
  lastSlide = false;

  private readonly desktop = inject(WorkDesktop);

  onSlideChanged({ scrollLeft, clientWidth }: HTMLElement): void {
    // Scroll offset over visible width gives the slide's index: 750 / 375 is 2, the last of three.
    // Rounding switches halfway, and swiping back resets the field but not the stored flag.
    this.lastSlide = Math.round(scrollLeft / clientWidth) === this.slides.length - 1;
    if (this.lastSlide) this.remember();
  }

  goToLogin(): void {
    this.remember();
    this.desktop.show();
  }

  private remember(): void {
    localStorage.setItem('_init_', 'true');
  }
}
