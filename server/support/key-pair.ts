import {
  KeyObject,
  constants,
  createHmac,
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  privateDecrypt,
  randomUUID,
} from 'node:crypto';

/** The RSA key pair under which sign-ins arrive, and with which the server knows its own tokens again. */
export class KeyPair {
  private constructor(private readonly key: KeyObject) {}

  private static common?: KeyPair;

  /** One pair for all stations of a process: making one takes longer than starting a station. */
  static shared(): KeyPair {
    return (KeyPair.common ??= KeyPair.generate());
  }

  static generate(): KeyPair {
    return new KeyPair(generateKeyPairSync('rsa', { modulusLength: 2048 }).privateKey);
  }

  static fromPem(pem: string): KeyPair {
    return new KeyPair(createPrivateKey(pem));
  }

  toPem(): string {
    return this.key.export({ type: 'pkcs8', format: 'pem' }) as string;
  }

  /** As the start-up file of the application wants it: one line of base64. */
  get publicKey(): string {
    return createPublicKey(this.key).export({ type: 'spki', format: 'der' }).toString('base64');
  }

  /** Node.js itself no longer takes this padding off: 0, 2, filling without a zero, 0, then the text. */
  decrypt(base64: string): string {
    const block = privateDecrypt({ key: this.key, padding: constants.RSA_NO_PADDING }, Buffer.from(base64, 'base64'));
    return block.subarray(block.indexOf(0, 2) + 1).toString('utf8');
  }

  makeToken(userId: number): string {
    const text = `${userId}.${randomUUID()}`;
    return `${text}.${this.sign(text)}`;
  }

  /** The id of the user to whom a token was given, or nothing for a token of someone else. */
  readToken(token: string): number | null {
    const end = token.lastIndexOf('.');
    const text = token.slice(0, end);
    return end > 0 && this.sign(text) === token.slice(end + 1) ? Number.parseInt(text, 10) : null;
  }

  private sign(text: string): string {
    return createHmac('sha256', this.toPem()).update(text).digest('base64url');
  }
}
