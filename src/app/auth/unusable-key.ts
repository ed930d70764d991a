/** The start-up file names no public key of the server, or none that works. Nothing was sent. */
export class UnusableKeyError extends Error {}
