(() => {
  /* Runs before anything of the game. The page has no address of its own, so the browser refuses it
     every kind of storage, and most games ask for their best score first: these live in memory. */
  const storage = () => {
    const items = new Map();
    const methods = {
      getItem: (key) => items.get(String(key)) ?? null,
      setItem: (key, value) => void items.set(String(key), String(value)),
      removeItem: (key) => void items.delete(String(key)),
      clear: () => items.clear(),
      key: (index) => [...items.keys()][index] ?? null,
    };
    return new Proxy({}, {
      get: (_, key) => (key === 'length' ? items.size : methods[key] ?? items.get(key)),
      set: (_, key, value) => (methods.setItem(key, value), true),
      has: (_, key) => key in methods || items.has(key),
      deleteProperty: (_, key) => (items.delete(key), true),
      ownKeys: () => [...items.keys()],
      getOwnPropertyDescriptor: (_, key) =>
        items.has(key)
          ? { value: items.get(key), writable: true, enumerable: true, configurable: true }
          : undefined,
    });
  };
  for (const name of ['localStorage', 'sessionStorage']) {
    Object.defineProperty(window, name, { value: storage(), configurable: true });
  }

  const cookies = new Map();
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
})();
