/* Stands in for the script of VK that the client fetches for signing in on the web site. */
(async () => {
  const account = practice.openAccount('vk', 'VK');
  const UNKNOWN = { status: 'unknown', session: null };
  window.VK = {
    init: () => undefined,
    Observer: { subscribe: () => undefined },
    Auth: {
      getLoginStatus: async (callback) => callback((await account.status())?.login ?? UNKNOWN),
      login: async (callback) => callback((await account.login())?.login ?? UNKNOWN),
    },
    Api: { call: async (_method, _params, callback) => callback({ response: [(await account.status())?.me] }) },
  };
  if ((await practice.outcome('start')) === 'success') window.vkAsyncInit();
})();
