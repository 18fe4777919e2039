/* Runs on the start page before the client, also in browsers that are too old for it: only old syntax here. */

/** Shows a notice of the page in place of the progress bar. */
function fun_showNotice(id) {
  var notice = document.getElementById(id);
  var progress = document.getElementById('vm_progress_loader');
  if (notice) notice.style.display = 'block';
  if (progress) progress.style.display = 'none';
}

/** The browser is too old. */
function gloabalSetErrorLoadBrauser() {
  fun_showNotice('vmid_old_ver_brauser_div');
}

/** The club's code did not come. */
function fun_offerReload() {
  var button = document.querySelector('#vmid_no_code_div button');
  if (button) {
    button.onclick = function () {
      window.location.reload();
    };
  }
  fun_showNotice('vmid_no_code_div');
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

/**
 * The client's code did not come, or the browser cannot read it. The first notice counts, and none is needed once the
 * client has come up: it takes the progress bar away.
 */
function fun_onError(event) {
  var progress = document.getElementById('vm_progress_loader');
  var isMissing = event.target.tagName === 'SCRIPT';
  if (!progress || progress.style.display === 'none') return;
  if (!fun_isOwnCode(window, isMissing ? event.target.src : event.filename)) return;
  if (isMissing) fun_offerReload();
  else gloabalSetErrorLoadBrauser();
}

window.addEventListener('error', fun_onError, true);

try {
  if (fun_isOldBrowser(window)) gloabalSetErrorLoadBrauser();
} catch (_error) {
  gloabalSetErrorLoadBrauser();
}
