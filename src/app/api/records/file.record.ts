/** A file of the server's store, or one made on this device that still waits for its upload. */
export interface FileRecord {
  id: string;
  /** Names the stored content. The same as `id` for a file made on this device. */
  uniqueId: string;
  /** What the file belongs to: photos are listed, shown and counted by this text. */
  group: string;
  /** With its extension, which also names the file on the device. */
  name: string;
  description?: string;
  /** Where the file is shown from: an address of the server, or one that begins with "file://". */
  url?: string;
  /** A date while the record is new, else the text that the server wrote. */
  creationTime?: Date | string;
  uid?: string | number;
  /** Made on this device and not yet sent. */
  __upload?: boolean;
  /** The day by which the albums of scene photos are grouped, such as 2019-3-7. */
  des?: string;
  /** 0 to 100 while the file is being sent. */
  progress?: number;
}
