import { escaped, type FileAnswer } from '../http';
import { PLAYER_KEY_SCRIPT } from './player-key';
import type { PublishedGame } from './published';
import { ENGINE_FILES, ENGINE_NOTICE } from './web-engine';

/** Nothing from elsewhere loads, whatever the game tries. */
const POLICY = [
  "default-src 'self' data: blob:",
  "script-src 'self' 'unsafe-inline' 'wasm-unsafe-eval' blob:",
  "style-src 'unsafe-inline'",
].join('; ');

const STYLE = `
  html, body { height: 100%; margin: 0; background: #0d1017; color: #eef2ff; overflow: hidden;
    font: 18px/1.4 system-ui, sans-serif }
  canvas { display: block; outline: none }
  #cover { position: fixed; inset: 0; display: grid; place-content: center; justify-items: center;
    gap: .8em; padding: 1em; text-align: center; overflow-wrap: anywhere;
    background: linear-gradient(135deg, #1d2b47, #3a1d47) }
  #cover img { width: min(80vw, 560px); aspect-ratio: 16 / 9; object-fit: cover; border-radius: 16px }
  h1 { margin: 0; color: #f5c542; font-size: clamp(24px, 5vw, 44px); line-height: 1.1 }
  p { margin: 0; max-width: 34em }
  progress { width: min(70vw, 360px); height: 14px; accent-color: #3fd0e6 }
  small { color: #3fd0e6 }
  #engine { font-size: 13px; color: #eef2ffb0 }
  #shop { position: fixed; inset: auto 0 .5em; max-width: none; padding: 0 1em; font-size: 15px;
    text-align: center; text-shadow: 0 0 4px #000, 0 0 4px #000; pointer-events: none }`;

// The game asks this page who it is and who plays.
const SCRIPT = `${PLAYER_KEY_SCRIPT}
  const { id } = document.body.dataset;
  const say = (text) => { document.getElementById('state').textContent = text; };
  window.bvlGame = { id, api: location.origin };
  window.bvlPlayer = { pk };
  const bar = document.querySelector('progress');
  if (window.Engine) {
    new Engine({
      executable: '${ENGINE_FILES}/godot',
      mainPack: id + '/game.pck',
      canvas: document.getElementById('canvas'),
      canvasResizePolicy: 2,
      focusCanvas: true,
      experimentalVK: true,
      onProgress(done, total) { if (total > 0) bar.value = done / total; },
    }).startGame().then(
      () => {
        document.getElementById('cover').remove();
        setTimeout(() => document.getElementById('shop')?.remove(), 10000);
      },
      (error) => { bar.remove(); say('This game did not start: ' + (error.message || error)); },
    );
  } else {
    bar.remove();
    say('The engine that plays games is not here. Try again in a minute.');
  }`;

interface About {
  madeBy: string;
  hasPicture: boolean;
  /** There is something to buy in it. */
  sells: boolean;
}

const SHOP =
  '<p id="shop">🛍️ This game has things to buy. On this computer’s server only its maker can try that.</p>';

/** The page that plays a Godot game. */
export function playPage(game: PublishedGame, { madeBy, hasPicture, sells }: About): FileAnswer {
  const { id, title, description } = game;
  const picture = hasPicture ? `<img src="/play/${id}/picture?v=${game.version}" alt="">` : '';
  return {
    status: 200,
    type: 'text/html; charset=utf-8',
    content: `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<link rel="icon" href="data:,">
<meta http-equiv="Content-Security-Policy" content="${POLICY}">
<meta name="viewport" content="width=device-width, initial-scale=1, user-scalable=no">
<title>${escaped(title)}</title>
<style>${STYLE}</style>
<body data-id="${id}">
<canvas id="canvas" tabindex="0">Your browser cannot show this game.</canvas>
<div id="cover">
  ${picture}
  <h1>${escaped(title)}</h1>
  <small>${escaped(madeBy)}</small>
  <p>${escaped(description)}</p>
  <progress value="0"></progress>
  <p id="state" role="status">Loading the game…</p>
  <a id="engine" href="${ENGINE_NOTICE}" target="_blank">Played by Godot Engine</a>
</div>
${sells ? SHOP : ''}
<script src="${ENGINE_FILES}/godot.js"></script>
<script>${SCRIPT}</script>
</html>`,
  };
}
