import type { SheetFeature } from '@shared/maps';

/** On the sheet of a drawing, latitude first. */
export type Position = [number, number];

export function positionText(position: Position): string {
  return position.join(',');
}

/** null for a text that is not two numbers joined by ",". */
export function readPosition(text: string | null | undefined): Position | null {
  const numbers = String(text).split(',').map(parseFloat);
  return numbers.length === 2 && numbers.every(Number.isFinite) ? (numbers as Position) : null;
}

/** The features of a JSON text that holds one or a list of them; null where it holds none. */
export function readFeatures(text: string | null | undefined): SheetFeature[] | null {
  // Most texts are positions, and a parser that refuses a thousand of them holds up the drawing.
  if (!/^\s*[[{]/.test(text ?? '')) return null;
  try {
    const features = [JSON.parse(text!) as SheetFeature | SheetFeature[]].flat().filter((feature) => feature?.geometry);
    return features.length ? features : null;
  } catch {
    return null;
  }
}
