import { ErrorHandler, Injectable } from '@angular/core';
import { errorText } from './error-text';

/** Where every error ends that no page and no stream took care of. The application goes on. */
@Injectable()
export class AppErrorHandler implements ErrorHandler {
  handleError(error: unknown): void {
    console.error(error);
    console.log(errorText(error));
  }
}
