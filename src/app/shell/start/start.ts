/*
 * Starts the application in a fixed order: start-up file, configuration, then `AppRoot` with its
 * providers. `readStartupFile` repeats after each failure once the user asks for it, so until a
 * read succeeds the promise stays pending.
 */
import { provideHttpClient } from '@angular/common/http';
import { ApplicationRef, ErrorHandler, provideZoneChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppErrorHandler } from '@core/app-error-handler';
import { ConfigModule } from '@core/start-up';
import { AppRoot } from './app-root';
import { provideIonic } from './ionic';
import { readStartupFile } from './startup-file';

/** Reads the start-up file, then puts the app on the screen. */
export async function start(): Promise<ApplicationRef> {
  const { options, configuration } = await readStartupFile();
  // Has to precede the bootstrap, because the constructor of `AppRoot` already sets the gates and
  // push going.
  ConfigModule.forRoot(options, configuration);
  return bootstrapApplication(AppRoot, {
    providers: [
      provideZoneChangeDetection(),
      provideHttpClient(),
      provideIonic({ mode: 'ios', backButtonIcon: 'tk-arrow-left', swipeBackEnabled: false, hardwareBackButton: true }),
      { provide: ErrorHandler, useClass: AppErrorHandler },
    ],
  });
}
