/** Carries whole files between the device and the server. */
export const FileTransfer = {
  async download(address: string, headers: Record<string, string>): Promise<Blob> {
    const response = await fetch(address, { headers });
    if (!response.ok) throw new Error(`${response.status} ${response.statusText}`.trim());
    return response.blob();
  },

  /** Sends a form with a file; gives the text of the answer. */
  async upload(address: string, form: FormData, headers: Record<string, string>): Promise<string> {
    const response = await fetch(address, { method: 'POST', body: form, headers });
    if (!response.ok) throw new Error(`${response.status} ${response.statusText}`.trim());
    return response.text();
  },
};
