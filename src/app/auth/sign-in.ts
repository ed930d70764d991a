import { Injectable, inject } from '@angular/core';
import { JSEncrypt } from 'jsencrypt';
import { Observable, defer, map } from 'rxjs';
import { SecurityApi } from '@api/clients/security.api';
import { CoreService } from '@core/core.service';
import { UnusableKeyError } from './unusable-key';

/** What the user typed on the sign-in page. */
export interface LoginCredentials {
  username: string;
  password: string;
  grant_type: 'rsaup';
}

/** Asks the server for a token. Account and password leave the device only under the server's key. */
@Injectable({ providedIn: 'root' })
export class SignIn {
  private readonly security = inject(SecurityApi);

  token({ username, password, grant_type }: LoginCredentials): Observable<string> {
    return defer(() => {
      const encrypt = encryptor(CoreService.config.get<string | undefined>('pubKey'));
      return this.security.token(encrypt(username), encrypt(password), grant_type, null, null, { token: false });
    }).pipe(
      map((answer) => {
        if (!answer?.access_token) throw new Error('The server gave no token');
        return answer.access_token;
      }),
    );
  }
}

function encryptor(publicKey?: string): (text: string) => string {
  // Without a key the library would quietly make one of its own.
  if (!publicKey) throw new UnusableKeyError('The installation has no public key');
  const rsa = new JSEncrypt();
  rsa.setPublicKey(publicKey);
  return (text) => {
    const encrypted = rsa.encrypt(text);
    if (!encrypted) throw new UnusableKeyError('The public key of the installation is not usable');
    return encrypted;
  };
}
