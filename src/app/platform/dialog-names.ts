const DIALOG = '[role=dialog], [role=alertdialog]';
const HEADING = 'ion-title, h1, h2, .alert-message, .loading-content';

/** Gives every dialog that has no name for screen readers that of its first heading, or of its message. */
export function nameDialogs(): void {
  const name = ({ target }: Event) => {
    const overlay = target as HTMLElement;
    const dialog = overlay.matches(DIALOG) ? overlay : (overlay.shadowRoot ?? overlay).querySelector(DIALOG);
    if (!dialog || dialog.matches('[aria-label], [aria-labelledby]')) return;
    const unheaded = overlay.localName === 'ion-loading' ? '加载中' : '请选择';
    dialog.setAttribute('aria-label', overlay.querySelector(HEADING)?.textContent?.trim() || unheaded);
    for (const spinner of overlay.querySelectorAll('ion-spinner:not([aria-label])')) spinner.setAttribute('aria-label', '加载中');
  };
  for (const kind of ['Modal', 'Alert', 'ActionSheet', 'Loading']) document.addEventListener(`ion${kind}DidPresent`, name);
}
