/*
 * Turns short pieces of SVG into data addresses and hands them to Ionicons under their names, so
 * that `ion-icon` can show them without fetching a file. The table is built when the module loads,
 * but nothing is known to the icons until `registerIcons` is called.
 */
import { addIcons } from 'ionicons';

/**
 * The root sets a stroke in the text colour and no fill, which the shapes inherit; a solid one
 * such as `tk-circle` sets its own fill.
 */
const drawn = (shapes: string, viewBox = '0 0 24 24') =>
  `data:image/svg+xml;utf8,<svg xmlns='http://www.w3.org/2000/svg' viewBox='${viewBox}' fill='none' stroke='currentColor' ` +
  `stroke-width='2' stroke-linecap='round' stroke-linejoin='round'>${shapes}</svg>`;

/** The app's own icons, by the names under which the pages ask for them. */
const ICONS: Record<string, string> = {
  'tk-search': drawn(`<circle cx='11' cy='11' r='7'/><path d='M16 16l5 5'/>`),
  'tk-arrow-left': drawn(`<path d='M15 5l-7 7 7 7'/>`),
  'tk-camera': drawn(
    `<path d='M4 8h3l2-3h6l2 3h3a1 1 0 0 1 1 1v10a1 1 0 0 1-1 1H4a1 1 0 0 1-1-1V9a1 1 0 0 1 1-1z'/><circle cx='12' cy='13.5' r='3.5'/>`,
  ),
  'tk-circle': drawn(`<circle cx='12' cy='12' r='9' fill='currentColor'/>`),
  'tk-delete2': drawn(`<path d='M4 7h16M9 7V4h6v3M6 7l1 13h10l1-13M10 11v5M14 11v5'/>`),
  'tk-drawline': drawn(`<path d='M4 20l1-5L16 4l4 4L9 19zM13 7l4 4'/>`),
  'tk-flashoff': drawn(`<path d='M13 3L6 13h5l-1 8 7-10h-5zM4 4l16 16'/>`),
  'tk-flashon': drawn(`<path d='M13 3L6 13h5l-1 8 7-10h-5z' fill='currentColor'/>`),
  'tk-return': drawn(`<path d='M8 5L4 9l4 4M4 9h10a5 5 0 0 1 0 10H8'/>`),
  'tk-sysnc': drawn(`<path d='M20 5v5h-5M4 19v-5h5M5 9a8 8 0 0 1 14-1l1 2M19 15a8 8 0 0 1-14 1l-1-2'/>`),
  'tk-triangle-down': drawn(`<path d='M6 9h12l-6 7z' fill='currentColor'/>`),
  'tk-typein': drawn(`<path d='M9 4h6M12 4v16M9 20h6M5 8H3v8h2M19 8h2v8h-2'/>`),
};

/**
 * Has to run before an `ion-icon` looks up one of these names.
 */
export function registerIcons(): void {
  addIcons(ICONS);
}
