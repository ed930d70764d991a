/** How the full-screen camera takes and stamps a picture. */
export interface CameraPictureOptions {
  /** true stamps the present time, a date that time, false none. */
  date?: boolean | Date;
  /** Size of the picture in terms of the frame on the screen. */
  zoom?: 1.5 | 2.5;
  /** true: a picture can only be taken with marking. */
  drawing?: boolean;
  /** A line stamped above the date. */
  text?: string;
}
