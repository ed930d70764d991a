import { provideHttpClient } from '@angular/common/http';
import { provideZoneChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular';
import { ConfigModule, StartupFile } from './app/core/start-up';
import { AppRoot } from './app/shell/app-root';

async function start(): Promise<void> {
  const response = await fetch('startup.json');
  const { options, configuration } = (await response.json()) as StartupFile;
  ConfigModule.forRoot(options, configuration);
  await bootstrapApplication(AppRoot, {
    providers: [provideZoneChangeDetection(), provideHttpClient(), provideIonicAngular({ mode: 'ios', swipeBackEnabled: false })],
  });
}

start().catch((error) => console.error(error));
