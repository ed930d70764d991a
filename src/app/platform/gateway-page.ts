/** Whether a web page came in place of data: the answer of some gateway on the way, such as a Wi-Fi's sign-in, not of the server. */
export function isGatewayPage(contentType: string | null): boolean {
  return /^text\/html/i.test(contentType ?? '');
}
