/* Stands in for OK around the client. Profiles and friends come from its web interface, which the club plays. */
(() => {
  const { practice } = window;
  const user = practice.launch.get('logged_user_id');
  // Cancel and refusal both reach the client as "error". Nothing happens while the page has no
  // API_callback.
  const tell = (method, outcome, data) => window.API_callback?.(method, outcome === 'success' ? 'ok' : 'error', data);

  window.FAPI = {
    Util: { getRequestParameters: () => Object.fromEntries(practice.launch) },
    init(_server, _connection, onDone, onFail) {
      // Anything but success counts as a failure, except "silence", after which neither callback
      // runs.
      practice.outcome('start').then((outcome) => (outcome === 'success' ? onDone() : onFail()));
    },
    UI: {
      getPageInfo() {
        // Outside a frame there is no frameElement; offsetTop is then undefined, and
        // JSON.stringify leaves it out.
        const info = { innerHeight: parent.innerHeight, offsetTop: frameElement?.offsetTop };
        // The timeout lets getPageInfo return before its answer comes.
        setTimeout(() => tell('getPageInfo', 'success', JSON.stringify(info)));
      },
      setWindowSize(width, height) {
        if (frameElement) Object.assign(frameElement.style, { width: `${width}px`, height: `${height}px` });
      },
      showInvite: async (text) => tell('showInvite', await practice.box('invite', 'OK', text), null),
      async showPayment(name, _description, code, price) {
        tell('showPayment', await practice.buy('ok', user, code, 'OK', `${name}: ${price}`), null);
      },
    },
  };
})();
