/* Stands in for Mail.ru around the client. */
(() => {
  const { practice } = window;
  const user = practice.launch.get('vid');
  const PAYMENT = 'app.paymentDialogStatus';
  const listeners = new Map();
  let lastListener = 0;

  // Ends a request as the step's outcome says: success passes what `pick` takes from the player's
  // people, cancel an empty list, and a refusal an error object. After "silence" the wait does not
  // end, and the callback is not called.
  async function answer(step, callback, pick) {
    const outcome = await practice.outcome(step);
    if (outcome === 'success') callback(pick(await practice.people('ml', user)));
    else callback(outcome === 'cancel' ? [] : { error: { error_code: 200 } });
  }

  function getInfo(callback, ids) {
    // The ids come as one text with commas: "5,7" keeps the friends whose uid is "5" or "7". The
    // uids have to be strings, since includes compares without converting.
    if (ids === undefined) answer('login', callback, ({ me }) => [me]);
    else answer('friends', callback, ({ friends }) => friends.filter(({ uid }) => ids.split(',').includes(uid)));
  }

  async function showDialog({ service_id, service_name, mailiki_price }) {
    const status = await practice.buy('ml', user, service_id, 'Mail.ru', `${service_name}: ${mailiki_price}`);
    // The result goes to the listeners of the payment event, not back to the caller. The loop runs
    // over a copy, so a listener may add or remove listeners meanwhile.
    for (const [event, listener] of [...listeners.values()]) if (event === PAYMENT) listener({ status });
  }

  /** All but the loader is there only once the module has come. */
  const api = {
    events: {
      listen(event, listener) {
        listeners.set(++lastListener, [event, listener]);
        return lastListener;
      },
      remove: (id) => listeners.delete(id),
    },
    app: {
      init(key) {
        if (!/^[0-9a-f]{32}$/.test(key)) throw new Error('no private key');
      },
      events: { paymentDialogStatus: PAYMENT },
      payments: { showDialog },
      friends: { invite: () => practice.box('invite', 'Mail.ru', 'Пригласить друзей / Invite friends') },
    },
    common: {
      users: { getInfo },
      friends: {
        getExtended: (callback) => answer('friends', callback, ({ friends }) => friends),
        getAppUsers: (callback) => answer('friends', callback, ({ appUsers }) => appUsers),
      },
    },
  };

  async function require(_module, onLoad) {
    if ((await practice.outcome('start')) !== 'success') return;
    // Has to come before onLoad, which may use the new parts at once; the loader stays beside
    // them.
    Object.assign(window.mailru, api);
    onLoad();
  }

  window.mailru = { loader: { require } };
})();
