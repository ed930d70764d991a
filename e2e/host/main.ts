import { DesktopPage } from '@shell/desktop/desktop.page';
import { start } from '@shell/start/start';
import { WorkDesktop } from '@shell/start/work-desktop';

/** The real application, with one more page over its desktop: the way to the measuring screens, which the product doesn't offer. */
void start().then((app) => {
  const nav = app.injector.get(WorkDesktop).navigation;
  let covered: unknown;
  nav?.ionNavDidChange.subscribe(async () => {
    const page = await nav.getActive();
    // Once for each sign-in, so that the way back to the desktop stays open.
    if (page?.component !== DesktopPage || page === covered) return;
    covered = page;
    await nav.push((await import('./host.page')).HostPage, {}, { animated: false });
  });
});
