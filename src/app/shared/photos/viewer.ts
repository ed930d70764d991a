/** A picture of the full-screen viewer. */
export interface PhotoViewItem {
  /** The full picture: an address of the server, of the device, or a data URL. */
  url: string;
  /** Shown while the full picture loads. */
  thumb?: string;
  alt?: string;
}
