/*
 * Stands in for the Android application around the client, with Google Play. What the application keeps on the device lies
 * in this browser's storage. `AndroidAPP.practice` does to the device what life does to it.
 */
(() => {
  const PREFIX = 'android.';
  /** Survive when the application is installed anew. */
  const LASTING = ['id', 'backup'];
  const read = (name) => localStorage.getItem(PREFIX + name) ?? '';
  const drop = (name) => localStorage.removeItem(PREFIX + name);
  let isFull = false;

  function write(name, text) {
    if (isFull && name !== 'backup') return false;
    localStorage.setItem(PREFIX + name, text);
    return true;
  }

  if (!read('id')) write('id', Math.random().toString(16).slice(2));

  const store = practice.openStore('google');
  const CODES = { cancel: 1, refusal: 3 };
  const escaped = (text) => text.replace(/[%\\"{}]/g, encodeURIComponent);
  const tell = (name, ...values) => setTimeout(() => window.CTJSfromAndroidAPI[name](...values));

  /** The list is escaped as a whole, and each record in it once more. */
  async function report(purchases) {
    const texts = purchases.map((purchase) => JSON.stringify({ ...purchase, purchaseState: 1 }));
    const signed = texts.map(async (text) => ({ purchase: escaped(text), signedId: await store.sign(text) }));
    return escaped(JSON.stringify(await Promise.all(signed)));
  }

  const reportAll = async () => tell('onUpdatePurchaseUser', await report(store.list()));

  async function buy(product, payload) {
    const { outcome, purchase } = await store.buy('Google Play', product, payload);
    tell('onResultSendPay', CODES[outcome] ?? 0, await report(purchase ? [purchase] : []));
  }

  window.AndroidAPP = {
    startInitJSGooglePay: () => void reportAll(),
    getUserQueryPurchases: () => void reportAll(),
    getItemsMarket(ids) {
      tell('onGetItemsMarket', 0, escaped(JSON.stringify(JSON.parse(ids).map((productId) => ({ productId })))));
      return 0;
    },
    sendPay(product, _user, payload) {
      buy(product, payload);
      return 0;
    },
    cancelSendPay: () => undefined,
    handlePurchase(token) {
      store.consume(token);
      tell('onResultSetPayUser', 0);
    },
    getAndroidId: () => read('id'),
    getSerialNumber: () => 'PRACTICE1',
    getManufacturer: () => 'Velmora',
    getLanguage: () => navigator.language,
    /** The player opens it again at once. */
    exitApp: () => location.reload(),
    readRegSign: () => read('sign'),
    saveRegSign: (sign) => write('sign', sign),
    deleteRegSign: () => drop('sign'),
    readBackupRegSign: () => read('backup'),
    saveBackupRegSign: (sign) => write('backup', sign),
    createNoSignKey: () => write('nosign', '1'),
    isNoSignKey: () => read('nosign') === '1',
    localStorage_readItem: (name) => read(`item.${name}`),
    localStorage_saveItem: (name, text) => write(`item.${name}`, text),
    localStorage_readOrientation: () => read('rotation') === '1',
    localStorage_enableOrientation: () => write('rotation', '1'),
    localStorage_disableOrientation: () => write('rotation', '0'),
    practice: {
      /** All is lost but the backup; reload afterwards. */
      reinstall() {
        const names = Object.keys(localStorage).flatMap((key) =>
          key.startsWith(PREFIX) ? key.slice(PREFIX.length) : [],
        );
        for (const name of names) if (!LASTING.includes(name)) drop(name);
        indexedDB.deleteDatabase('secrets');
      },
      /** Until the next reload the application stores nothing but the backup. */
      fillStorage() {
        isFull = true;
      },
    },
  };
})();
