import { Injectable } from '@angular/core';
import { ApiBase } from './api-base';

@Injectable({ providedIn: 'root' })
export class UploadClient extends ApiBase {
  protected readonly className = 'UploadClient';
}
