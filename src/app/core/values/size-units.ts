const UNITS = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

/** A number of bytes for people, in steps of 1000: 1500 is "1.5 KB". */
export function formatSizeUnits(bytes: number): string {
  const step = Math.floor((String(Math.trunc(bytes)).length - 1) / 3);
  return `${Number((bytes / 1000 ** step).toFixed(3))} ${UNITS[step]}`;
}
