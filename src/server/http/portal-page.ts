/*
 * Builds a whole HTML document around a title and a piece of markup, with its style inline, and
 * returns it as an answer for the caller to send. Text becomes harmless to the markup through one
 * replacement table.
 */
import type { FileAnswer } from './answers';

const STYLE = `
  :root { color-scheme: dark }
  body { font: 18px/1.5 system-ui, sans-serif; margin: 0; min-height: 100vh; display: grid;
    place-items: center; background: linear-gradient(135deg, #1d2b47, #3a1d47); color: #eef2ff }
  main { max-width: 30em; margin: 1em; padding: 1.5em 2em; border-radius: 18px; background: #0d1017cc;
    text-align: center; overflow-wrap: anywhere }
  h1 { color: #f5c542; line-height: 1.2; margin: .3em 0 }
  img { width: 100%; aspect-ratio: 16 / 9; object-fit: cover; border-radius: 12px }
  button, a.go { display: inline-block; font: inherit; font-weight: 700; padding: .6em 1.4em; border: 0;
    border-radius: 12px; background: #f5c542; color: #1b1400; text-decoration: none; cursor: pointer }
  small { color: #3fd0e6 }`;

/** A plain page of the portal. `body` is markup: what players wrote goes through `escaped`. */
export function portalPage(title: string, body: string, status = 200): FileAnswer {
  // Only the title is escaped here, so a caller passes it raw: `&amp;` would show up as those five
  // letters. The empty icon keeps browsers from asking for `/favicon.ico`.
  return {
    status,
    type: 'text/html; charset=utf-8',
    content: `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<link rel="icon" href="data:,">
<meta name="viewport" content="width=device-width">
<title>${escaped(title)}</title>
<style>${STYLE}</style>
<main>${body}</main>
</html>`,
  };
}

/**
 * Needs an entry for each character in the pattern of `escaped`; one left out would print
 * "undefined".
 */
const MARKS: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

export function escaped(text: string): string {
  // A single pass, so the `&` of a fresh `&lt;` is not escaped again.
  return text.replace(/[&<>"']/g, (mark) => MARKS[mark]!);
}
