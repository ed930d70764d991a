/** A number of things, such as 3张照片; nothing for none. */
export function countText(count: number, unit: string): string {
  return count > 0 ? `${count}${unit}` : '';
}
