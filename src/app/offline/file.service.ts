import { Observable, defer, map } from 'rxjs';
import { deviceAddress, nameInAddress, showable } from '@api/file-address';
import { CoreService } from '@core/core.service';
import { FileTable } from './file-table';

/** A file table whose owner also makes files: photos, videos and marked pictures. */
export class FileService extends FileTable {
  /** Writes a file and gives its address. An existing file of that name stays unless `replace` is set. */
  writeFile(name: string, data: Blob | string, options: { replace?: boolean } = {}, ext = 'file'): Observable<string> {
    const full = name + (ext.startsWith('.') ? ext : `.${ext}`);
    return defer(async () => {
      if (!options.replace && (await CoreService.File.exists('file', full))) throw new Error(`文件${full}已存在`);
      await CoreService.File.writeBlob('file', full, typeof data === 'string' ? new Blob([data]) : data);
      return deviceAddress(full);
    });
  }

  /** Takes over a file: one of the device by its address, or one that the user has just picked. */
  saveLocalRx(file: string | Blob, uid: string, ext = '.file'): Observable<{ uid: string; newPath: string }> {
    const name = uid + ext;
    const kept =
      typeof file === 'string'
        ? defer(() => CoreService.File.rename('file', nameInAddress(file), name))
        : defer(() => CoreService.File.writeBlob('file', name, file));
    return kept.pipe(map(() => ({ uid, newPath: deviceAddress(name) })));
  }

  saveLocal(file: string | Blob, uid: string, ok: (newPath: string) => void, fail: (error: unknown) => void, ext?: string): void {
    this.saveLocalRx(file, uid, ext).subscribe({ next: ({ newPath }) => ok(newPath), error: fail });
  }

  /** An address that a picture element can show. */
  toSrc(url: string): Observable<string> {
    return defer(() => showable(url));
  }
}
