import { ElementRef, Injectable } from '@angular/core';

/** Elements of the pages' templates by name, for code that puts them on a map as controls or popups. */
@Injectable({ providedIn: 'root' })
export class ElementRegistry {
  private static readonly elements = new Map<string, ElementRef<HTMLElement>>();

  setEl(name: string, element: ElementRef<HTMLElement>): void {
    ElementRegistry.elements.set(name, element);
  }

  removeEL(name: string): void {
    ElementRegistry.elements.delete(name);
  }

  getEl(name: string): ElementRef<HTMLElement> | undefined {
    return ElementRegistry.elements.get(name);
  }
}
