import { provideHttpClient } from '@angular/common/http';
import { ApplicationRef, ErrorHandler, provideZoneChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular/provide';
import { AppErrorHandler } from '@core/app-error-handler';
import { ConfigModule } from '@core/start-up';
import { AppRoot } from '@shell/start/app-root';
import { readStartupFile } from '@shell/start/startup-file';

async function start(): Promise<ApplicationRef> {
  const { options, configuration } = await readStartupFile();
  ConfigModule.forRoot(options, configuration);
  return bootstrapApplication(AppRoot, {
    providers: [
      provideZoneChangeDetection(),
      provideHttpClient(),
      provideIonicAngular({ mode: 'ios', swipeBackEnabled: false, hardwareBackButton: true }),
      { provide: ErrorHandler, useClass: AppErrorHandler },
    ],
  });
}

export const started = start().catch((error) => console.error(error));
