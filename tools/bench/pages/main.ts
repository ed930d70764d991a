/*
 * Starts the empty page, or with the hash `#measures` puts the measuring functions on the window
 * and starts no Angular application.
 */
import { provideZoneChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideIonic } from '@shell/start/ionic';
import { EmptyPage } from './empty.page';

if (location.hash === '#measures') {
  import('./measures').then(({ measures }) => Object.assign(window, { measures }));
} else {
  bootstrapApplication(EmptyPage, { providers: [provideZoneChangeDetection(), provideIonic({ mode: 'ios' })] }).catch((error) =>
    console.error(error),
  );
}
