/** Every drawing lies in the square from (0, 0) to (-255, 255); stored positions of problems and points depend on it. */
export const SHEET_SIDE = 255;

/** That square, by two of its corners. */
export const WHOLE_SHEET: [lat: number, lng: number][] = [
  [0, SHEET_SIDE],
  [-SHEET_SIDE, 0],
];
