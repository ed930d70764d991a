/** Lets the web view download a file. It asks for a place or chooses one, as the device has it. */
export function downloadFile(address: string, name: string): void {
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  // A web view that shows the file in place of downloading it must not leave the application for it.
  link.target = '_blank';
  link.rel = 'noopener';
  link.click();
}
