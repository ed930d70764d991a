const FIELD = '_hiddenCopyText_';

/** Copies at once, within the tap that asked for it: later the browser would refuse. */
export function copyText(text: string): boolean {
  const field = hiddenField();
  field.value = text;
  field.select();
  try {
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    field.value = '';
  }
}

function hiddenField(): HTMLTextAreaElement {
  const known = document.getElementById(FIELD);
  if (known) return known as HTMLTextAreaElement;
  const field = document.createElement('textarea');
  field.id = FIELD;
  field.readOnly = true;
  field.tabIndex = -1;
  field.setAttribute('aria-hidden', 'true');
  field.style.cssText = 'position: absolute; left: -9999px; top: 0';
  document.body.append(field);
  return field;
}
