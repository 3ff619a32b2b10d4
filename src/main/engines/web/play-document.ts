import { readFileSync } from 'node:fs';
import { appFile } from '../../app-files';
import { sanitizeHtml } from './clean-page';
import { attribute, readTags } from './markup';

/** No request, frame, plugin, base address or form target; scripts and pictures only from within. */
export const CSP = [
  "default-src 'none'",
  "script-src 'unsafe-inline' 'unsafe-eval' blob: data:",
  "style-src 'unsafe-inline' data:",
  'img-src data: blob:',
  'media-src data: blob:',
  'font-src data:',
  "connect-src 'none'",
  "frame-src 'none'",
  'child-src blob:',
  'worker-src blob:',
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'none'",
].join('; ');

/** All that a host gives the frame in which it plays a page. */
export const SANDBOX = 'allow-scripts allow-pointer-lock';

const REFUSED =
  '<body style="background:#111;color:#eee;font:18px system-ui">This game could not be opened.</body>';
const DOCTYPE = /^\s*<!doctype[^>]*>/i;

let reporter = '';

/**
 * The document that is played: the page with the content policy and the reporter in front of its
 * first tag. All of that stands on one line, so that errors name the page's own lines.
 */
export function playDoc(html: string): string {
  const clean = sanitizeHtml(html);
  const page = clean.ok ? clean.html : REFUSED;
  const sized = readTags(page).some(
    (tag) => tag.name === 'meta' && attribute(tag, 'name')?.trim().toLowerCase() === 'viewport',
  );
  const head = [
    '<meta charset="utf-8">',
    `<meta http-equiv="Content-Security-Policy" content="${CSP}">`,
    sized
      ? ''
      : '<meta name="viewport" content="width=device-width,initial-scale=1,user-scalable=no">',
    `<script>${reporterScript()}</script>`,
  ].join('');
  const doctype = DOCTYPE.exec(page)?.[0] ?? '';
  return `${doctype || '<!doctype html>'}${head}${page.slice(doctype.length)}`;
}

function reporterScript(): string {
  reporter ||= readFileSync(appFile('resources', 'web-game', 'reporter.js'), 'utf8')
    .trim()
    .replace(/\s*\n\s*/g, ' ');
  return reporter;
}
