import { FileTransfer, TransferRefused } from '@platform/file-transfer';

/** Lets the contents of files travel over a function of the test in place of the network. */
export function carryFiles(answer: (address: string, init: RequestInit) => Promise<Response>): void {
  const accepted = async (address: string, init: RequestInit) => {
    const response = await answer(address, init);
    if (!response.ok) throw new TransferRefused(response.status);
    return response;
  };
  vi.spyOn(FileTransfer, 'download').mockImplementation(async (address, headers) => (await accepted(address, { headers })).blob());
  vi.spyOn(FileTransfer, 'upload').mockImplementation(async (address, body, headers) =>
    (await accepted(address, { method: 'POST', body, headers })).text(),
  );
}
