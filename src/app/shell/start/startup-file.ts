import type { StartupFile } from '@core/start-up';

/** What the deployment says of this installation. Without it nothing can start, so the user is told and may try again. */
export async function readStartupFile(): Promise<StartupFile> {
  for (let cache: RequestCache = 'default'; ; cache = 'reload') {
    try {
      const response = await fetch('startup.json', { cache });
      if (!response.ok) throw new Error(`startup.json: ${response.status}`);
      return (await response.json()) as StartupFile;
    } catch (error) {
      console.error(error);
      await offerRetry();
    }
  }
}

/** Drawn by hand: the application itself can't run yet. */
function offerRetry(): Promise<void> {
  const notice = document.createElement('div');
  notice.className = 'start-failure';
  notice.setAttribute('role', 'alert');
  const text = document.createElement('p');
  text.textContent = '无法读取应用的启动配置，请检查网络后重试。';
  const button = document.createElement('button');
  button.textContent = '重试';
  notice.append(text, button);
  document.body.append(notice);
  return new Promise((resolve) =>
    button.addEventListener('click', () => {
      notice.remove();
      resolve();
    }),
  );
}
