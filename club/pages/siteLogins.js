/* Stand in for the scripts of Mail.ru and Facebook that the web site's page brings for signing in. */
(() => {
  const mail = practice.openAccount('ml', 'Mail.ru');
  const facebook = practice.openAccount('fb', 'Facebook');
  const UNKNOWN = { status: 'unknown' };
  let onMailLogin = () => undefined;

  const mailApi = {
    events: {
      listen(_event, listener) {
        // One listener is kept, so a later one takes the place of the earlier.
        onMailLogin = listener;
      },
    },
    connect: {
      events: { login: 'login' },
      init: () => undefined,
      // Does not open a box. Without a stored login, or when the step fails, the client hears that
      // the player is no user of the application.
      getLoginStatus: async (callback) => callback((await mail.status())?.login ?? { is_app_user: 0 }),
      // The result goes to the listener set by listen, as an empty object when the player did not
      // sign in.
      login: async () => onMailLogin((await mail.login())?.login ?? {}),
    },
    common: { users: { getInfo: async (callback) => callback([(await mail.status())?.me]) } },
  };

  window.mailru = {
    loader: {
      async require(_module, callback) {
        if ((await practice.outcome('start')) === 'success') callback(Object.assign(window.mailru, mailApi));
      },
    },
  };

  window.FB = {
    init: () => undefined,
    Event: { subscribe: () => undefined },
    getLoginStatus: async (callback) => callback((await facebook.status())?.login ?? UNKNOWN),
    login: async (callback) => callback((await facebook.login())?.login ?? UNKNOWN),
    // Path and parameters play no part: the answer is the signed-in player's own profile, or an
    // error without a login.
    api: async (_path, _params, callback) => callback((await facebook.status())?.me ?? { error: {} }),
  };
})();
