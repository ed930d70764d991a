/** Marks the entry of the history on which the app rests, one ahead of that with which it was opened. */
const RESTING = 'resting';

/** Makes the browser's Back do what the phone's back button does. */
export function takeOverBack(): void {
  if (history.state !== RESTING) history.pushState(RESTING, '');
  let pressed = false;
  let away = false;
  addEventListener('pagehide', () => (away = true));
  addEventListener('popstate', ({ state }) => {
    if (state === RESTING) {
      if (pressed) document.dispatchEvent(new Event('backbutton'));
      pressed = away = false;
      return;
    }
    // Whoever comes back from another site arrives here too.
    pressed = !away;
    // Not a new entry: browsers skip those that a page makes without a tap in between.
    history.forward();
  });
}

/** Goes to wherever the user was before the app, if there is such a place. */
export function leaveSite(): void {
  history.go(-2);
}
