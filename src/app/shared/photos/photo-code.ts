/** What taking and looking at photos fetches late. */
export const photoCode = [() => import('./camera/camera-screen.component'), () => import('./viewer/viewer.component')];
