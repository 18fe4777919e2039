/* Stands in for VK around the client: `VK` on computers, `vkBridge` in its mobile applications. */
(() => {
  const { practice } = window;
  const { launch } = practice;
  const user = launch.get('viewer_id');
  // The data of a failed bridge call. `send` copies it and adds the request's own `request_id`, so
  // this shared object stays unchanged.
  const REFUSED = { error_type: 'client_error', error_data: { error_code: 4 } };

  /** The "response" of a method; null when VK refuses it. */
  async function callMethod(method, params) {
    // The city is answered before the outcome of the step `friends` is looked at, so refusing the
    // friends does not refuse the city.
    const { me, friends, appUsers } = await practice.people('vk', user);
    if (method === 'database.getCitiesById') return [me.city];
    if ((await practice.outcome('friends')) !== 'success') return null;
    if (method === 'friends.get') return { count: friends.length, items: friends };
    if (method === 'friends.getAppUsers') return appUsers.map(Number);
    // Any other method lands here and is taken as a lookup by `user_ids`, a string such as
    // "102,103". VK ids are numbers in these records, hence `String(id)`. The viewer is not among
    // the friends and so is not found.
    return friends.filter(({ id }) => params.user_ids.split(',').includes(String(id)));
  }

  const order = ({ item }) => practice.buy('vk', user, item, 'VK', `Заказ / Order ${item}`);
  const invite = () => practice.box('invite', 'VK', 'Пригласить друзей / Invite friends');

  function onComputer() {
    const callbacks = new Map();
    // One callback is kept for a name, the latest added; an event without a callback is dropped.
    const tell = (name, value) => callbacks.get(name)?.(value);
    const boxes = {
      showInviteBox: invite,
      async showOrderBox(params) {
        const outcome = await order(params);
        if (outcome === 'success') tell('onOrderSuccess', Date.now());
        else if (outcome === 'cancel') tell('onOrderCancel');
        else tell('onOrderFail', 20);
      },
      async showSettingsBox(bits) {
        const outcome = await practice.box('rights', 'VK', 'Доступ к друзьям / Access to your friends');
        // Consent adds the asked bits to those the page started with: 0 and a request for 2 give
        // 2, while a refusal gives 0 again. The launch parameters are not updated, so each call
        // starts from the same settings.
        tell('onSettingsChanged', Number(launch.get('api_settings')) | (outcome === 'success' ? bits : 0));
      },
    };
    return {
      init: (onDone, onFail) => practice.outcome('start').then((end) => (end === 'success' ? onDone() : onFail())),
      addCallback: (name, callback) => callbacks.set(name, callback),
      callMethod: (name, value) => boxes[name]?.(value),
      async api(method, params, callback) {
        const response = await callMethod(method, params);
        // Only null turns into an error; an empty list is truthy and still goes out as a response.
        callback(response ? { response } : { error: { error_code: 15 } });
      },
    };
  }

  function onPhone() {
    const listeners = [];
    // For steps that either work or do not: a cancelled box counts as a refusal here, unlike in
    // the order box below.
    const done = (outcome) => (outcome === 'success' ? { result: true } : null);
    /** Each gives its result, or null for a refusal. */
    const methods = {
      VKWebAppInit: async () => done(await practice.outcome('start')),
      VKWebAppShowInviteBox: async () => done(await invite()),
      VKWebAppJoinGroup: async ({ group_id }) =>
        done(await practice.box('invite', 'VK', `Сообщество / Community ${group_id}`)),
      // A cancelled order is still a result, with the status "cancel"; a refusal alone makes the
      // call fail.
      async VKWebAppShowOrderBox(params) {
        const status = await order(params);
        return status === 'refusal' ? null : { status };
      },
      async VKWebAppCallAPIMethod({ method, request_id, params }) {
        // A wrong token makes this false without asking for any people, and false ends as a failed
        // call just as null does.
        const response = params.access_token === launch.get('access_token') && (await callMethod(method, params));
        return response ? { request_id, response } : null;
      },
    };
    async function send(method, params) {
      // An unknown method gives undefined here and so fails like a refused one.
      const result = await methods[method]?.(params);
      const data = result ?? { ...REFUSED, request_id: params.request_id };
      // Listeners hear of every call, and before its promise settles: `VKWebAppInit` arrives as
      // `VKWebAppInitResult` or `VKWebAppInitFailed`. The failure must be announced before the
      // throw, or subscribers would miss it.
      for (const listener of listeners) listener({ detail: { type: method + (result ? 'Result' : 'Failed'), data } });
      if (!result) throw data;
      return result;
    }
    return { send, sendPromise: send, subscribe: (listener) => listeners.push(listener) };
  }

  // The phone frames add `smobile` to the launch parameters, and it decides which of the two
  // objects the client finds.
  if (launch.get('smobile')) window.vkBridge = onPhone();
  else window.VK = onComputer();
})();
