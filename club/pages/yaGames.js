/* Stands in for the page of Yandex Games. Its player is a guest until they say yes in its dialog. */
(() => {
  const store = practice.openStore('yandex');
  const account = practice.openAccount('ya', 'Yandex');

  // Returns undefined on success, so that `need(...) ?? value` goes on to the value; any other
  // outcome rejects the caller's promise with its name as the message.
  function need(outcome) {
    if (outcome !== 'success') throw new Error(outcome);
  }

  async function getPlayer() {
    // Without a signed-in account the signature is empty and the id is "guest". The answer is a
    // snapshot, so the player must be fetched again after the dialog.
    const { login = '', me = { id: 'guest', name: '', photo: '' } } = (await account.status()) ?? {};
    return { signature: login, getUniqueID: () => me.id, getName: () => me.name, getPhoto: () => me.photo };
  }

  async function signed(value) {
    const text = JSON.stringify(value);
    // The text is taken before the signature is added, so the signature covers the value without
    // it. Both the signature and the base64 text travel in one string, parted by a dot, and the
    // value itself is changed.
    return Object.assign(value, { signature: `${await store.sign(text)}.${btoa(text)}` });
  }

  const payments = {
    getCatalog: async () => JSON.parse(await practice.call('/platform/catalog')),
    getPurchases: () => signed(store.list()),
    consumePurchase: async (token) => store.consume(token),
    async purchase({ id, developerPayload }) {
      const { outcome, purchase } = await store.buy('Yandex Games', id, developerPayload);
      need(outcome);
      return signed(purchase);
    },
  };

  const sdk = {
    getPlayer,
    getPayments: async () => need(await practice.outcome('store')) ?? payments,
    auth: { openAuthDialog: async () => need((await account.login()) ? 'success' : 'cancel') },
    adv: {
      showRewardedVideo({ callbacks }) {
        // Timers without a delay run after this call has returned, in the order of the list: the
        // reward comes between opening and closing.
        for (const name of ['onOpen', 'onRewarded', 'onClose']) setTimeout(callbacks[name]);
      },
    },
  };

  window.YaGames = { init: async () => need(await practice.outcome('start')) ?? sdk };
})();
