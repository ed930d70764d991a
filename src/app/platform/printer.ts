import { Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';

export interface PrintJob {
  name: string;
  /** What is printed. It must be the application's own markup. */
  html: string;
  border: boolean;
  /** The margins: top, right, bottom and left. */
  bounds: readonly [number, number, number, number];
}

const plugin = registerPlugin<{ print(job: PrintJob): Promise<void> }>('Printer');

/** The phone's printing service, or where there is none, the browser's print dialog. */
@Injectable({ providedIn: 'root' })
export class Printer {
  print(job: PrintJob): Promise<void> {
    return Capacitor.isPluginAvailable('Printer') ? plugin.print(job) : printInBrowser(job);
  }
}

/** A browser prints whole documents only, so the job gets one of its own, out of sight. */
async function printInBrowser({ name, html, bounds }: PrintJob): Promise<void> {
  const frame = document.createElement('iframe');
  frame.hidden = true;
  frame.srcdoc = `<!doctype html><style>@page{margin:${bounds.join('pt ')}pt}body{margin:0}</style>${html}`;
  await new Promise((loaded) => {
    frame.onload = loaded;
    document.head.append(frame);
  });
  const sheet = frame.contentWindow!;
  sheet.document.title = name;
  sheet.onafterprint = () => frame.remove();
  sheet.print();
}
