const drawn = (shapes: string, viewBox = '0 0 24 24') =>
  `data:image/svg+xml;utf8,<svg xmlns='http://www.w3.org/2000/svg' viewBox='${viewBox}' fill='none' stroke='currentColor' ` +
  `stroke-width='2' stroke-linecap='round' stroke-linejoin='round'>${shapes}</svg>`;

/** The app's own icons, by the names under which the pages ask for them. */
export const ICONS: Record<string, string> = {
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
  // tabs
  'tk-apps': drawn(
    `<rect x='3' y='3' width='7' height='7' rx='1.5'/><rect x='14' y='3' width='7' height='7' rx='1.5'/><rect x='3' y='14' width='7' height='7' rx='1.5'/><rect x='14' y='14' width='7' height='7' rx='1.5'/>`,
  ),
  'tk-progress': drawn(`<path d='M4 21V5l8-2v18M12 9l8 2v10M2 21h20M7 8h2M7 12h2M7 16h2M15 14h2M15 17h2'/>`),
  'tk-report': drawn(`<path d='M4 3v18h17'/><path d='M9 16v-4M13.5 16V7M18 16v-6'/>`),
  'tk-settings': drawn(
    `<circle cx='12' cy='12' r='3'/><circle cx='12' cy='12' r='7'/><path d='M12 2v3M12 19v3M2 12h3M19 12h3M4.9 4.9L7 7M17 17l2.1 2.1M4.9 19.1L7 17M17 7l2.1-2.1'/>`,
  ),

  // tasks and reports
  'tk-helmet-c': drawn(`<path d='M4 16v-1a8 8 0 0 1 16 0v1M10 7.3V5h4v2.3M10 8v4M14 8v4'/><path d='M2.5 16h19v3h-19z'/>`),
  'tk-archives': drawn(
    `<path d='M3 6a1 1 0 0 1 1-1h5l2 2.5h9a1 1 0 0 1 1 1V19a1 1 0 0 1-1 1H4a1 1 0 0 1-1-1z'/><path d='M8 12.5h8M8 16h5'/>`,
  ),
  'tk-check-c': drawn(`<path d='M8 4H5v17h14V4h-3'/><path d='M8 2.5h8v4H8z'/><path d='M8.5 13.5l2.5 2.5 4.5-5'/>`),
  'tk-handlens-c': drawn(`<circle cx='10.5' cy='10.5' r='7'/><path d='M15.6 15.6L21 21M7.5 10.5l2.2 2.2 3.8-4'/>`),
  'tk-assign': drawn(`<path d='M4 7h9M17 7h3M4 17h3M11 17h9'/><circle cx='15' cy='7' r='2'/><circle cx='9' cy='17' r='2'/>`),
  'tk-home-c': drawn(`<path d='M3 11l9-7.5L21 11'/><path d='M5.5 9.5V20h13V9.5'/><path d='M10 20v-6h4v6'/>`),
  'tk-record-c': drawn(`<path d='M6 3h9l4 4v14H6z'/><path d='M14.5 3v4.5H19M9.5 12h6M9.5 16h6'/>`),
  'tk-form-c': drawn(`<rect x='3.5' y='4' width='17' height='16' rx='1.5'/><path d='M3.5 9.5h17M3.5 14.7h17M10 9.5V20'/>`),

  // account and settings
  'tk-account': drawn(`<circle cx='12' cy='8' r='4'/><path d='M4.5 21a7.5 7.5 0 0 1 15 0'/>`),
  'tk-lock': drawn(`<rect x='5' y='10.5' width='14' height='10' rx='2'/><path d='M8 10.5V7.5a4 4 0 0 1 8 0v3M12 14.5v2'/>`),
  'tk-eye': drawn(
    `<path d='M2.5 12C4.5 8 8 5.8 12 5.8S19.5 8 21.5 12c-2 4-5.5 6.2-9.5 6.2S4.5 16 2.5 12z'/><circle cx='12' cy='12' r='3'/>`,
  ),
  'tk-eye-block': drawn(
    `<path d='M2.5 12C4.5 8 8 5.8 12 5.8S19.5 8 21.5 12c-2 4-5.5 6.2-9.5 6.2S4.5 16 2.5 12z'/><circle cx='12' cy='12' r='3'/><path d='M4 20L20 4'/>`,
  ),
  'tk-album': drawn(`<circle cx='12' cy='12' r='9.5'/><circle cx='12' cy='10' r='3.3'/><path d='M5.8 19a6.7 6.7 0 0 1 12.4 0'/>`),
  'tk-info': drawn(`<circle cx='12' cy='12' r='9'/><path d='M12 11v5.5M12 7.5v.1'/>`),
  'tk-clear': drawn(`<path d='M14 3l-2 8M6 11h11l2 10H4z'/><path d='M9 16v5M14 16v5'/>`),
  'tk-code': drawn(
    `<rect x='3.5' y='3.5' width='6.5' height='6.5' rx='1'/><rect x='14' y='3.5' width='6.5' height='6.5' rx='1'/><rect x='3.5' y='14' width='6.5' height='6.5' rx='1'/><path d='M14 14h2.5v2.5M20.5 14v3M14 20.5h3M20.5 20.5v.1'/>`,
  ),
  'tk-close-c': drawn(`<circle cx='12' cy='12' r='9'/><path d='M9 9l6 6M15 9l-6 6'/>`),
  'tk-tips': drawn(`<path d='M9 18h6M10 21h4M12 3a6 6 0 0 0-3.5 10.9V15h7v-1.1A6 6 0 0 0 12 3z'/>`),

  // lists
  'tk-arrow-right': drawn(`<path d='M9 5l7 7-7 7'/>`),
  'tk-arrow-down': drawn(`<path d='M5 9l7 7 7-7'/>`),
  'tk-filter': drawn(`<path d='M4 5h16l-6 8v6l-4-2v-4z'/>`),
  'tk-refresh': drawn(`<path d='M20 5v5h-5M19.5 10A8 8 0 1 0 20 13'/>`),
  'tk-delete': drawn(`<path d='M4 6.5h16M9 6.5V4h6v2.5M6 6.5L7 21h10l1-14.5M10 10.5v6.5M14 10.5v6.5'/>`),
  'tk-close': drawn(`<path d='M6 6l12 12M18 6L6 18'/>`),
  'tk-location': drawn(`<path d='M12 21.5S5 15 5 9.8a7 7 0 0 1 14 0C19 15 12 21.5 12 21.5z'/><circle cx='12' cy='9.8' r='2.5'/>`),
  'tk-add-cl': drawn(`<circle cx='12' cy='12' r='9'/><path d='M12 8v8M8 12h8'/>`),

  // measuring: tools, and the shapes by which the points of each role are told apart
  'tk-backspace': drawn(`<path d='M8.5 5H21v14H8.5L2.5 12zM11.5 9l6 6M17.5 9l-6 6'/>`),
  'tk-mark': drawn(`<circle cx='12' cy='12' r='6.5'/><path d='M12 2v5M12 17v5M2 12h5M17 12h5M12 12v.1'/>`),
  'tk-move': drawn(`<path d='M12 3v18M3 12h18M9.5 5.5L12 3l2.5 2.5M9.5 18.5L12 21l2.5-2.5M5.5 9.5L3 12l2.5 2.5M18.5 9.5L21 12l-2.5 2.5'/>`),
  'tk-triangle': drawn(`<path d='M12 1.5L23 20H1z' fill='currentColor'/>`),
  'tk-square': drawn(`<path d='M3 3h18v18H3z' fill='currentColor'/>`),
  'tk-rhombus': drawn(`<path d='M12 1l11 11-11 11L1 12z' fill='currentColor'/>`),
  'tk-pentagon': drawn(`<path d='M12 1.5l10.5 7.6-4 12.4h-13l-4-12.4z' fill='currentColor'/>`),
  'tk-hexagon': drawn(`<path d='M12 1.5l9.1 5.2v10.6L12 22.5l-9.1-5.2V6.7z' fill='currentColor'/>`),
};

/**
 * Makes the icons known to `ion-icon`. Written into its register directly, because this runs before the first page,
 * and that page does without the icon library.
 */
export function registerIcons(): void {
  // Ionicons keeps its names in a `Map` at `window.Ionicons.map` and takes up one that is already
  // there, so it doesn't matter whether the library loads before or after this. Each `??=` creates
  // its part only where it is absent: on a bare window both the object and the map are made, later
  // both are found and kept. A plain assignment would throw away the icons that others have
  // registered. The whole expression gives the map itself. The cast describes the global by hand,
  // so the compiler won't notice if the library ever keeps its names elsewhere.
  const register = (((window as { Ionicons?: { map?: Map<string, string> } }).Ionicons ??= {}).map ??= new Map());
  // The key must match the `name` or `detailIcon` that a template uses, letter for letter, as with
  // `tk-arrow-right` in the form rows. `set` replaces an entry of the same name and leaves others
  // alone, so a second call changes nothing. The map tells nobody about new entries: an `ion-icon`
  // that has already looked for its name isn't drawn again by this, so the call belongs before the
  // first one appears.
  for (const [name, picture] of Object.entries(ICONS)) register.set(name, picture);
}
