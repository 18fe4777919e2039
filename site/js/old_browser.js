/* Runs on the start page before the client, also in browsers that are too old for it: only old syntax here. */

/** Shows the notice that the browser is too old, in place of the progress bar. */
function gloabalSetErrorLoadBrauser() {
  var notice = document.getElementById('vmid_old_ver_brauser_div');
  var progress = document.getElementById('vm_progress_loader');
  if (notice) notice.style.display = 'block';
  if (progress) progress.style.display = 'none';
}

/** Whether the user agent has the token, and whether the version behind it is below the minimum. */
function fun_isTextVersion(agent, token, minimum) {
  var start = agent.indexOf(token);
  if (start < 0) return { found: false, old: false };
  var from = start + token.length;
  var dot = agent.indexOf('.', from);
  return { found: true, old: dot >= 0 && parseInt(agent.substring(from, dot), 10) < minimum };
}

function fun_isOldBrowser(page) {
  var agent = page.navigator ? page.navigator.userAgent : '';
  if (!page.WebSocket || !agent || page.vm_global_error_load) return true;
  var chrome = fun_isTextVersion(agent, 'Chrome/', 64);
  if (chrome.found || agent.indexOf('Mac OS') < 0) return chrome.old;
  var safari = fun_isTextVersion(agent, 'Version/', 11);
  return safari.found ? safari.old : fun_isTextVersion(agent, 'CriOS/', 64).old;
}

/** The client's code lies in the folder "code" beside the start page; a foreign script says nothing of the browser. */
function fun_isOwnCode(page, address) {
  var folder = page.location.href.replace(/[?#].*/, '').replace(/[^/]*$/, '');
  return String(address).indexOf(folder.concat('code/')) === 0;
}

/* A browser that cannot read the client's code: the client takes this progress bar away when it has come up. */
window.addEventListener(
  'error',
  function (event) {
    var ofCode = fun_isOwnCode(window, event.target.tagName === 'SCRIPT' ? event.target.src : event.filename);
    if (ofCode && document.getElementById('vm_progress_loader')) gloabalSetErrorLoadBrauser();
  },
  true,
);

try {
  if (fun_isOldBrowser(window)) gloabalSetErrorLoadBrauser();
} catch (_error) {
  gloabalSetErrorLoadBrauser();
}
