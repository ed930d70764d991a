import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import { shareOutline } from 'ionicons/icons';
import { CoreService } from '@core/core.service';
import { shareFile } from '@platform/share';
import { PAGE } from '@shared/page';

addIcons({ share: shareOutline });

/** The code from which others get the application. */
@Component({
  selector: 'qr-code-page',
  imports: [PAGE],
  templateUrl: './qr-code.page.html',
  styleUrl: './qr-code.page.scss',
})
export class QrCodePage {
  private readonly enterPriseId = CoreService.enterpriseId;

  async share(picture: HTMLImageElement): Promise<void> {
    try {
      const content = await asDisplayed(picture);
      await shareFile({ name: 'QRCode.png', content, subject: this.enterPriseId, message: this.enterPriseId });
      console.log('The QR code was shared');
    } catch (error) {
      console.warn('The QR code was not shared', error);
    }
  }
}

/** The picture in the size in which the page shows it. */
function asDisplayed(picture: HTMLImageElement): Promise<Blob> {
  const canvas = document.createElement('canvas');
  canvas.width = picture.clientWidth;
  canvas.height = picture.clientHeight;
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return new Promise((resolve, reject) =>
    canvas.toBlob((content) => (content ? resolve(content) : reject(new Error('The picture can’t be read'))), 'image/png'),
  );
}
