import { addIcons } from 'ionicons';

const drawn = (shapes: string, viewBox = '0 0 24 24') =>
  `data:image/svg+xml;utf8,<svg xmlns='http://www.w3.org/2000/svg' viewBox='${viewBox}' fill='none' stroke='currentColor' ` +
  `stroke-width='2' stroke-linecap='round' stroke-linejoin='round'>${shapes}</svg>`;

/** The app's own icons, by the names under which the pages ask for them. */
const ICONS: Record<string, string> = {
  'tk-search': drawn(`<circle cx='11' cy='11' r='7'/><path d='M16 16l5 5'/>`),
  'tk-arrow-left': drawn(`<path d='M15 5l-7 7 7 7'/>`),
};

export function registerIcons(): void {
  addIcons(ICONS);
}
