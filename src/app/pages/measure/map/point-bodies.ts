import type { ComponentRef, ViewContainerRef } from '@angular/core';
import type { MeasurePoint } from '../points/measure-point';
import { PointBodyComponent } from './point-body.component';
import type { PointWork } from './point-work';

/** Gives each point its body, but only when the map first shows the point: of many points most lie in clusters, and need none. */
export class PointBodies {
  private points: readonly MeasurePoint[] = [];
  private readonly made = new Map<MeasurePoint, { body: ComponentRef<PointBodyComponent>; element: HTMLElement }>();

  constructor(
    private readonly holder: () => ViewContainerRef,
    private readonly work: PointWork,
  ) {}

  /** Takes the points that have gone off the map, and puts the new ones on it. These must have their look. */
  follow(points: readonly MeasurePoint[]): void {
    if (points === this.points) return;
    const [before, now] = [new Set(this.points), new Set(points)];
    this.points = points;
    for (const point of before) if (!now.has(point)) this.remove(point);
    for (const point of now) if (!before.has(point)) this.add(point);
  }

  private add(point: MeasurePoint): void {
    const element = () => this.made.get(point)?.element ?? this.make(point);
    point.el = {
      get nativeElement() {
        return element();
      },
    };
    this.work.added(point);
  }

  private remove(point: MeasurePoint): void {
    this.work.removed(point);
    this.made.get(point)?.body.destroy();
    this.made.delete(point);
  }

  private make(point: MeasurePoint): HTMLElement {
    const body = this.holder().createComponent(PointBodyComponent);
    body.setInput('point', point);
    body.setInput('look', point.tag.look);
    body.setInput('work', this.work);
    body.changeDetectorRef.detectChanges();
    const element = (body.location.nativeElement as HTMLElement).firstElementChild as HTMLElement;
    this.made.set(point, { body, element });
    return element;
  }
}
