import { isGatewayPage } from './gateway-page';

/** How long nothing may move before a connection counts as dead: it doesn't tell so itself. */
const SILENCE = 120_000;

/** The server has answered, but not with a success. */
export class TransferRefused extends Error {
  constructor(
    readonly status: number,
    statusText = '',
  ) {
    super(`${status} ${statusText}`.trim());
  }
}

/** Carries whole files between the device and the server. They may take their time, as long as they move. */
export const FileTransfer = {
  async download(address: string, headers: Record<string, string>): Promise<Blob> {
    const request = open('GET', address, headers);
    request.responseType = 'blob';
    return (await finish(request)).response as Blob;
  },

  /** Sends a form with a file; gives the text of the answer. */
  async upload(address: string, form: FormData, headers: Record<string, string>): Promise<string> {
    return (await finish(open('POST', address, headers), form)).responseText;
  },
};

function open(method: string, address: string, headers: Record<string, string>): XMLHttpRequest {
  const request = new XMLHttpRequest();
  request.open(method, address);
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
  return request;
}

function finish(request: XMLHttpRequest, form?: FormData): Promise<XMLHttpRequest> {
  let limit: ReturnType<typeof setTimeout> | undefined;
  const answer = new Promise<XMLHttpRequest>((resolve, reject) => {
    const moved = () => {
      clearTimeout(limit);
      limit = setTimeout(() => {
        reject(new Error('连接中断，文件传输超时'));
        request.abort();
      }, SILENCE);
    };
    request.onprogress = moved;
    if (form) request.upload.onprogress = moved;
    request.onload = () => {
      if (request.status < 200 || request.status >= 300) reject(new TransferRefused(request.status, request.statusText));
      // Whoever takes it for the server's answer deletes a photo that was never received.
      else if (isGatewayPage(request.getResponseHeader('Content-Type'))) reject(new Error('网络需要登录或认证'));
      else resolve(request);
    };
    request.onerror = () => reject(new Error('无法连接服务器'));
    moved();
    request.send(form);
  });
  return answer.finally(() => clearTimeout(limit));
}
