/*
 * What every stand-in for a platform has at hand. A step ends with one of "success", "cancel", "refusal" and "silence":
 * as the club's command `outcome` has chosen, or as the player chooses in a box.
 */
(() => {
  const WORDS = {
    success: 'Да / Yes',
    cancel: 'Отмена / Cancel',
    refusal: 'Отказ / Refusal',
    silence: 'Нет ответа / No answer',
  };
  const never = () => new Promise(() => undefined);

  /** Posts the fields to a script of the club and gives its answer. */
  async function call(path, fields = {}) {
    return (await fetch(path, { method: 'POST', body: new URLSearchParams(fields) })).text();
  }

  function newPart(tag, text, style) {
    const part = document.createElement(tag);
    part.textContent = text;
    part.style.cssText = `all: revert; font: 16px/1.5 sans-serif; ${style}`;
    return part;
  }

  function ask(step, title, text) {
    const box = newPart('dialog', '', 'max-width: 20em; border: 0; border-radius: 8px; color-scheme: light');
    box.className = `practice_box practice_${step}`;
    box.append(newPart('b', title, 'font-weight: bold'), newPart('p', text, ''));
    for (const [outcome, word] of Object.entries(WORDS)) {
      const button = newPart('button', word, 'display: block; width: 100%; margin-top: .4em; padding: .4em');
      button.value = outcome;
      button.onclick = () => box.close(outcome);
      box.append(button);
    }
    box.onkeydown = (event) => event.stopPropagation();
    document.body.append(box);
    box.showModal();
    return new Promise((resolve) => {
      box.onclose = () => {
        box.remove();
        resolve(box.returnValue || 'cancel');
      };
    });
  }

  const chosen = (step) => call('/platform/outcome', { step });
  const heard = (outcome) => (outcome === 'silence' ? never() : outcome);

  async function decide(step, title, text) {
    window.practice.shown.push(`${step}: ${text}`);
    return (await chosen(step)) || ask(step, title, text);
  }

  /**
   * The player's account at a network, for signing in. Both calls give `{ login, me }`, or null without a login. The
   * launch parameter "person" says who they are; a login stays in this browser.
   */
  function openAccount(network, title) {
    const user = window.practice.launch.get('person') ?? '';
    const key = `${network}.login.${user}`;
    const read = async () => JSON.parse(await call('/platform/login', { network, user, site: location.origin }));
    let asked = null;
    return {
      async status() {
        const outcome = await window.practice.outcome('login');
        return outcome === 'success' && localStorage.getItem(key) ? read() : null;
      },
      /** Who asks while the box is open gets the same answer. */
      async login() {
        asked ??= decide('login', title, 'Войти в Velmora / Sign in to Velmora');
        const outcome = await asked;
        asked = null;
        if ((await heard(outcome)) !== 'success') return null;
        localStorage.setItem(key, '1');
        return read();
      },
    };
  }

  window.practice = {
    call,
    openAccount,
    /** The client's launch parameters. */
    launch: new URLSearchParams(location.search),
    /** The boxes that were asked for, as "step: text". */
    shown: [],
    /** Of a step without a box. After "silence" the promise stays open. */
    outcome: async (step) => heard((await chosen(step)) || 'success'),
    /** The same for a step with a box, which opens unless the outcome is chosen. */
    box: async (step, title, text) => heard(await decide(step, title, text)),
    /** `{ me, friends, appUsers }` in the words of that network. */
    people: async (network, user) =>
      JSON.parse(await call('/platform/people', { network, user, site: location.origin })),
    /** A network's payment box. When the player pays, the network tells the club. */
    async buy(network, user, item, title, text) {
      const outcome = await window.practice.box('pay', title, text);
      if (outcome === 'success') await call('/platform/order', { network, user, item });
      return outcome;
    },
  };
})();
