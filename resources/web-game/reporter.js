(() => {
  /* Runs before anything of the game. The page has no address of its own, so the browser refuses it
     every kind of storage, and most games ask for their best score first. Many start again by loading
     their page anew: what they store lasts as long as the window, whose name is all that outlives a page. */
  const windowName = Object.getOwnPropertyDescriptor(window, 'name');
  const kept = { name: window.name };
  try {
    Object.assign(kept, JSON.parse(window.name).bvl);
  } catch {}
  /* Some games keep much and save in each frame: the more it is, the rarer it is written. Not every way out
     of the page is told; what is saved on one that is, is written at once. */
  let isWaiting = false;
  let next = 0;
  const write = () => {
    if (!isWaiting) return;
    isWaiting = false;
    const text = JSON.stringify({ bvl: kept });
    windowName.set.call(window, text);
    next = performance.now() + text.length / 1e3;
  };
  const keep = () => {
    const wait = next - performance.now();
    /* Some games stop all timers when they start anew, this one too. */
    if (isWaiting && wait > 0) return;
    isWaiting = true;
    if (wait > 0) setTimeout(write, wait);
    else queueMicrotask(write);
  };
  addEventListener('beforeunload', () => {
    write();
    next = 0;
  });
  class Kept extends Map {
    constructor(name) {
      super(kept[name]);
      kept[name] = this;
    }
    set(key, value) { keep(); return super.set(key, value); }
    delete(key) { keep(); return super.delete(key); }
    clear() { keep(); super.clear(); }
    toJSON() { return [...this]; }
  }
  Object.defineProperty(window, 'name', {
    ...windowName,
    get: () => kept.name,
    set: (name) => { kept.name = String(name); keep(); },
  });

  const itemsOf = new WeakMap();
  const methods = {
    getItem(key) { return itemsOf.get(this).get(String(key)) ?? null; },
    setItem(key, value) { itemsOf.get(this).set(String(key), String(value)); },
    removeItem(key) { itemsOf.get(this).delete(String(key)); },
    clear() { itemsOf.get(this).clear(); },
    key(index) { return [...itemsOf.get(this).keys()][index] ?? null; },
  };
  /* Games add methods of their own there. */
  const shared = Storage.prototype;
  for (const name of Object.keys(methods)) {
    Object.defineProperty(shared, name, { value: methods[name], writable: true, configurable: true });
  }
  Object.defineProperty(shared, 'length', {
    configurable: true,
    get() { return itemsOf.get(this)?.size; },
  });
  const storage = (name) => {
    const items = new Kept(name);
    const store = new Proxy(Object.create(shared), {
      get: (_, key) => (key in shared ? Reflect.get(shared, key, store) : items.get(key)),
      set: (_, key, value) => (items.set(key, String(value)), true),
      has: (_, key) => key in shared || items.has(key),
      deleteProperty: (_, key) => (items.delete(key), true),
      ownKeys: () => [...items.keys()],
      getOwnPropertyDescriptor: (_, key) =>
        items.has(key)
          ? { value: items.get(key), writable: true, enumerable: true, configurable: true }
          : undefined,
    });
    itemsOf.set(store, items);
    return store;
  };
  for (const name of ['localStorage', 'sessionStorage']) {
    Object.defineProperty(window, name, { value: storage(name), configurable: true });
  }

  /* Browsers keep this for pages with an address. */
  crypto.randomUUID ??= () => {
    const bytes = crypto.getRandomValues(new Uint8Array(16));
    bytes[6] = (bytes[6] & 15) | 64;
    bytes[8] = (bytes[8] & 63) | 128;
    const hex = [...bytes].map((byte) => byte.toString(16).padStart(2, '0')).join('');
    return hex.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
  };

  /* Where the window has no such box, the question still shows, and the game's own answer counts. */
  const ask = window.prompt;
  window.prompt = (question = '', answer = '') => {
    try {
      return ask.call(window, question, answer);
    } catch {
      return confirm(question) ? String(answer) : null;
    }
  };

  const cookies = new Kept('cookie');
  Object.defineProperty(document, 'cookie', {
    configurable: true,
    get: () => [...cookies].map(([name, value]) => `${name}=${value}`).join('; '),
    set: (text) => {
      const [pair, ...rules] = String(text).split(';');
      const at = pair.indexOf('=');
      const name = pair.slice(0, Math.max(at, 0)).trim();
      const gone = rules.some((rule) => {
        const [key, value = ''] = rule.trim().split('=');
        if (/^max-age$/i.test(key)) return Number(value) <= 0;
        return /^expires$/i.test(key) && Date.parse(value) <= Date.now();
      });
      if (gone) cookies.delete(name);
      else cookies.set(name, pair.slice(at + 1).trim());
    },
  });

  /* A form sends nothing anywhere, but may close its dialog; the game hears of it all the same. */
  const closes = (form, button) =>
    /^dialog$/i.test(button?.getAttribute('formmethod') ?? form.getAttribute('method'));
  addEventListener('submit', (event) => {
    if (!closes(event.target, event.submitter)) event.preventDefault();
  }, true);
  const { submit } = HTMLFormElement.prototype;
  HTMLFormElement.prototype.submit = function () {
    if (closes(this)) submit.call(this);
  };

  const tell = (message) => {
    try {
      parent.postMessage(message, '*');
    } catch {}
  };
  const report = (text) => tell({ bvl: 'out', err: String(text).slice(0, 300) });
  addEventListener('error', (event) => {
    report((event.message || 'Error') + (event.lineno ? ` (line ${event.lineno})` : ''));
  });
  addEventListener('unhandledrejection', ({ reason }) => {
    report(`Unhandled: ${reason?.message || reason}`);
  });
  tell({ bvl: 'ready' });
  /* A game may look for its own first script. */
  document.currentScript?.remove();
})();
