/*
 * Stands in for the Android application around the client. What the application keeps on the device lies in this
 * browser's storage. `AndroidAPP.practice` does to the device what life does to it.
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

  window.AndroidAPP = {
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
