import { Directive, ElementRef, OnDestroy, OnInit, inject, input } from '@angular/core';
import { ElementRegistry } from '@shared/maps';

/** Makes its element known by a name, to be put on a map as a control or a popup. Names hold for the whole application. */
@Directive({ selector: '[mapRef]' })
export class MapRefDirective implements OnInit, OnDestroy {
  readonly mapRef = input.required<string>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly registry = inject(ElementRegistry);

  ngOnInit(): void {
    this.registry.setEl(this.mapRef(), this.element);
  }

  /** A page that is still on its way out must not take the name from the one that follows it. */
  ngOnDestroy(): void {
    if (this.registry.getEl(this.mapRef()) === this.element) this.registry.removeEL(this.mapRef());
  }
}
