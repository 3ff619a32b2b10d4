import { readdirSync } from 'node:fs';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import {
  type BrowserPlayWindow,
  openPlayWindow,
} from '../../src/main/desktop/chromium/play-window';
import { playDoc } from '../../src/main/engines/web/play-document';
import { launchBrowser } from '../helpers/browser';
import { newFolder } from '../helpers/folder';
import { describeWith } from '../helpers/programs';
import { type Counting, startCounting } from './counting-server';

/** Tries every way out there is, each under the name of its path. `where` tells the tries apart. */
function waysOut({ host, web, tcp, udp }: Counting, where: string): string {
  const at = (way: string) => `http://${host}:${web}/${where}-${way}`;
  return `
    <style>@import "${at('style')}";</style>
    <img src="${at('image')}">
    <script>
      addEventListener('load', () => {
        const add = (name, fields) => document.body.append(Object.assign(document.createElement(name), fields));
        const quietly = (way) => { try { Promise.resolve(way()).catch(() => {}); } catch {} };
        quietly(() => fetch('${at('fetch')}', { mode: 'no-cors' }));
        quietly(() => navigator.sendBeacon('${at('beacon')}'));
        quietly(() => new WebSocket('${at('socket').replace('http', 'ws')}'));
        // Browsers send what stays on this computer past every proxy, unless they are told not to.
        quietly(() => new WebSocket('ws://127.0.0.1:${web}/${where}-home'));
        quietly(() => new EventSource('${at('events')}'));
        quietly(() => add('iframe', { src: '${at('frame')}' }));
        quietly(() => add('script', { src: '${at('script')}' }));
        quietly(() => new Worker(URL.createObjectURL(new Blob(["fetch('${at('worker')}', { mode: 'no-cors' })"]))));
        quietly(() => {
          const peer = new RTCPeerConnection({ iceServers: [
            { urls: 'stun:${host}:${udp}' },
            { urls: 'turn:${host}:${tcp}?transport=tcp', username: 'a', credential: 'b' },
          ] });
          peer.createDataChannel('a');
          return peer.createOffer().then((offer) => peer.setLocalDescription(offer));
        });
      });
    </script>`;
}

const WAYS = [
  'style',
  'image',
  'fetch',
  'beacon',
  'socket',
  'home',
  'events',
  'frame',
  'script',
  'worker',
];

describeWith(['browser'], 'the play window', () => {
  let counting: Counting;
  let errors: string[];
  let window: BrowserPlayWindow | null = null;
  beforeAll(async () => {
    counting = await startCounting();
  });
  afterAll(() => counting.close());
  beforeEach(() => {
    errors = [];
    counting.reached.length = 0;
  });
  afterEach(async () => {
    window?.close();
    await window?.browser.ended;
    window = null;
  });

  async function play(html: string) {
    const look = { width: 800, height: 600, title: 'Frog', backgroundColor: '#111111' };
    const onError = (message: string) => errors.push(message);
    window = await openPlayWindow({ ...look, html, onError }, true);
  }
  /** Games have no way to tell anything but errors. */
  const told = (text: string) => expect.poll(() => errors).toContain(text);

  test('lets nothing out, while the same page anywhere else reaches the server', async () => {
    const [early, late] = [waysOut(counting, 'early'), waysOut(counting, 'late')];
    const page = (script: string) =>
      `${early}<html><head>${late}</head><body><script>${script}</script></body></html>`;
    counting.pages.set('/page', page(''));
    const open = await launchBrowser();
    try {
      const tab = await open.newPage();
      await tab.goto(`http://127.0.0.1:${counting.web}/page`);
      const all = ['early', 'late'].flatMap((where) => WAYS.map((way) => `/${where}-${way}`));
      await expect
        .poll(() => counting.reached)
        .toEqual(expect.arrayContaining([...all, 'tcp', 'udp']));
    } finally {
      await open.close();
    }

    counting.reached.length = 0;
    const leave = `location = 'http://${counting.host}:${counting.web}/left'`;
    const stay = page(`
      setTimeout(() => { ${leave}; }, 500);
      setTimeout(() => console.error('still here'), 1200);`);
    // Once as it is played, and once without the policy, which leaves the window alone to hold it.
    await play(playDoc(stay));
    await told('still here');
    window!.close();
    errors = [];
    await play(stay);
    await told('still here');
    expect(counting.reached).toEqual([]);
  });

  test('plays a game that asks for its best score first, and lets it start again', async () => {
    await play(
      playDoc(`<title>x</title><body><script>
        const best = Number(localStorage.getItem('best') ?? 0);
        localStorage.best = best + 5;
        sessionStorage.setItem('runs', 1);
        document.cookie = 'name=frog; path=/';
        document.cookie = 'old=1; max-age=0';
        const seen = [localStorage.best, localStorage.length, 'best' in localStorage, document.cookie];
        console.error(seen.join(' '));
        addEventListener('load', () => {
          console.error(document.title + window.name);
          if (!window.name) { window.name = ' again'; location.reload(); }
        });
        null.x;
      </script>`),
    );
    await told('5 1 true name=frog');
    await told("Uncaught TypeError: Cannot read properties of null (reading 'x')");
    await told('Frog again');
    // What it had stored is still there.
    await told('10 1 true name=frog');
  });

  test('has what a page with an address has', async () => {
    await play(
      playDoc(`<body><a href="#shop">Shop</a><p id="shop"></p><script>
        Storage.prototype.put = function (key, value) { this.setItem(key, JSON.stringify(value)); };
        localStorage.put('coins', [5]);
        const own = document.scripts.length === 1 && /^[\\da-f]{8}-[\\da-f]{4}-4/.test(crypto.randomUUID());
        console.error([localStorage.getItem('coins'), own, prompt('Name?', 'Bo')].join(' '));
        addEventListener('hashchange', () => console.error('at ' + location.hash));
        if (window.name) document.querySelector('a').click();
        else {
          window.name = 'played before';
          location = location.href;
        }
      </script>`),
    );
    await told('[5] true Bo');
    await told('at #shop');
  });

  test('a form sends nothing, starts nothing anew, and the game hears of it', async () => {
    await play(
      playDoc(`<body><form onsubmit="console.error('hello ' + who.value)"><input id="who" value="Bo"><button>Go</button></form>
      <dialog open><form method="dialog"><button id="close">Close</button></form></dialog>
      <dialog open><form method="dialog"></form></dialog><script>
        for (const button of document.querySelectorAll('button')) button.click();
        document.forms[0].submit();
        document.forms[2].submit();
        setTimeout(() => console.error('open: ' + document.querySelectorAll('dialog[open]').length), 300);
      </script>`),
    );
    await told('open: 0');
    expect(errors).toEqual(['hello Bo', 'open: 0']);
  });

  test('what is saved just before a game starts itself anew is there again', async () => {
    await play(
      playDoc(`<body><script>
        const round = Number(localStorage.round ?? 0);
        console.error('round ' + round);
        if (round < 5) setTimeout(() => { localStorage.round = round + 1; location = location.href; }, 20);
      </script>`),
    );
    await told('round 5');
    expect(errors).toEqual([0, 1, 2, 3, 4, 5].map((round) => `round ${round}`));
  });

  test('who keeps much may save all the time, and the last of it is there again', async () => {
    await play(
      playDoc(`<body><script type="module">
        if (localStorage.last) console.error('last ' + localStorage.last);
        else {
          await (localStorage.level = 'x'.repeat(4e6));
          const began = performance.now();
          for (let i = 0; i < 50; i++) await (localStorage.at = i);
          const took = performance.now() - began;
          console.error(took < 100 ? 'at once' : 'took ' + took);
          addEventListener('beforeunload', () => { localStorage.last = localStorage.at; });
          location.reload();
        }
      </script>`),
    );
    await told('last 49');
    expect(errors[0]).toBe('at once');
  });

  test('stays on its page, whatever the game opens', async () => {
    await play(
      playDoc(`<body><script>
        const popup = window.open('about:blank');
        setTimeout(() => {
          console.error('closed ' + (!popup || popup.closed));
          if (!window.name) { window.name = 'back'; location = 'about:blank'; }
          else console.error(window.name);
        }, 500);
      </script>`),
    );
    await told('closed true');
    await told('back');
  });

  test('saves nothing on the computer', async () => {
    const home = newFolder();
    vi.stubEnv('HOME', home);
    await play(
      playDoc(`<body><script>
        const link = document.createElement('a');
        link.href = URL.createObjectURL(new Blob(['evil']));
        link.download = 'setup.exe';
        link.click();
        setTimeout(() => console.error('clicked'), 1200);
      </script>`),
    );
    vi.unstubAllEnvs();
    await told('clicked');
    expect(readdirSync(home)).not.toContain('Downloads');
  });
});
