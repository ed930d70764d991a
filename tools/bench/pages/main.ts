import { provideZoneChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular';
import { EmptyPage } from './empty.page';

if (location.hash === '#measures') {
  import('./measures').then(({ measures }) => Object.assign(window, { measures }));
} else {
  bootstrapApplication(EmptyPage, { providers: [provideZoneChangeDetection(), provideIonicAngular({ mode: 'ios' })] }).catch((error) =>
    console.error(error),
  );
}
