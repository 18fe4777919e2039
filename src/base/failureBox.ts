const BROWSER_URL = 'https://www.google.com/chrome/';
const TEXT_RU =
  'Ошибка загрузки приложения. Проверьте интернет и <a href="">обновите страницу</a>. Для работы приложения рекомендуем установить последнюю версию современного быстрого браузера';
const TEXT_EN =
  'The application could not be loaded. Check your internet connection and <a href="">reload the page</a>. To run the application, we recommend installing the latest version of a fast, modern browser';

/**
 * Covers the whole window with the message that the client could not start; only a reload of the page helps then.
 * `text` is markup of the client's own.
 */
export function showFailureBox(text = ''): void {
  document.querySelector('.vmcl_fail')?.remove();
  const cover = document.createElement('div');
  cover.className = 'vmcl_fail';
  cover.setAttribute('role', 'alert');
  cover.innerHTML = `<div><span>${text || defaultText()}</span></div>`;
  document.documentElement.append(cover);
}

function defaultText(): string {
  const text = /^en/i.test(document.documentElement.lang) ? TEXT_EN : TEXT_RU;
  return `${text} <a href="${BROWSER_URL}" target="_blank" rel="noopener">Google Chrome.</a>`;
}
