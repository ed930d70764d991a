import { ErrorHandler, Injectable } from '@angular/core';
import { CoreService } from './core.service';
import { errorText } from './values/error-text';

/** Where every error ends that no page and no stream took care of. The application goes on. */
@Injectable()
export class AppErrorHandler implements ErrorHandler {
  handleError(error: unknown): void {
    console.error(error);
    console.log(errorText(error));
  }

  /** The error's own properties as JSON, or nothing where they can't be written. */
  json(error: object): string | undefined {
    try {
      return CoreService.stringify(Object.fromEntries(Object.getOwnPropertyNames(error).map((name) => [name, Reflect.get(error, name)])));
    } catch {
      return undefined;
    }
  }
}
