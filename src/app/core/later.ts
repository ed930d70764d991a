import { Injector, ProviderToken, inject } from '@angular/core';
import { Observable, defer, from, map } from 'rxjs';

/** A service whose code is fetched only when someone first asks for it. To be called where `inject` may be. */
export function later<T>(load: () => Promise<ProviderToken<T>>): Observable<T> {
  const injector = inject(Injector);
  return defer(() => from(load())).pipe(map((type) => injector.get(type)));
}
