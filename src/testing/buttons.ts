/** What a user would call a button. Those of the framework move their label to the button inside them. */
export function buttonName(button: Element): string {
  const labelled = button.shadowRoot?.querySelector('[aria-label]') ?? button;
  return labelled.getAttribute('aria-label') ?? button.textContent.trim();
}
