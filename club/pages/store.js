/* What the stand-ins for Google Play and Yandex Games share. A purchase lies in this browser until it is consumed. */
practice.openStore = (store) => {
  const KEY = `${store}.purchases`;
  const list = () => JSON.parse(localStorage.getItem(KEY) ?? '[]');
  const keep = (purchases) => localStorage.setItem(KEY, JSON.stringify(purchases));
  return {
    list,
    sign: (text) => practice.call('/platform/receipt', { store, text }),
    consume: (token) => keep(list().filter(({ purchaseToken }) => purchaseToken !== token)),
    /** Any outcome of the step "receipt" but success leaves the purchase paid, and the client without word of it. */
    async buy(title, productId, developerPayload) {
      const outcome = await practice.box('pay', title, productId);
      if (outcome !== 'success') return { outcome };
      const purchase = { productId, developerPayload, purchaseToken: `token${Math.random().toString(16).slice(2)}` };
      keep([...list(), purchase]);
      const told = await practice.outcome('receipt');
      return told === 'success' ? { outcome, purchase } : { outcome: told };
    },
  };
};
