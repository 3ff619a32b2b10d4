/*
 * Answers three GET requests without asking for an account: a fixed configuration, a privacy page
 * kept as one string, and files from the folder handed to `siteRoutes`. The first two answer from
 * memory; the last goes to the disk at each request, so an installer that is swapped there is
 * served without a restart.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { ok, type Routes, refuse } from './http';

const PRIVACY_PAGE = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Privacy</title>
<style>body { font: 18px/1.5 system-ui; max-width: 34em; margin: 3em auto; padding: 0 1em }</style>
<h1>Privacy</h1>
<p>This page comes from the server that runs on this computer. Your account, your password (stored
so that nobody can read it) and your Build Credits are kept on this computer only.</p>
<p>When a grown-up has connected an AI provider to this server, what you type and your game's files
are sent to that provider. What you write to friends, and the pictures that you upload, are kept here too,
and only those see them to whom you show them. Never type your real name, your address or your school.</p>
</html>`;

/** What anyone may read: the application's configuration, the privacy page and the update feed. */
export function siteRoutes(updateFolder: string): Routes {
  return {
    'GET /config': () => ok({ latestVersion: '0.0.0', minVersion: '0.0.0', messages: [] }),

    'GET /privacy.html': () => ({
      status: 200,
      type: 'text/html; charset=utf-8',
      content: PRIVACY_PAGE,
    }),

    // Whoever tries an update puts its installer and `latest.yml` into this folder.
    'GET /update/brimvale/:file': async ({ params }) => {
      const name = params.file!;
      // The name has to be one plain file name: a slash or backslash is not among the permitted
      // characters, and the test for a leading dot stops `..`, so `join` stays inside the folder.
      // `latest.yml` passes.
      if (!/^[\w .+-]+$/.test(name) || name.startsWith('.')) return refuse(404, 'No such file.');
      try {
        const content = await readFile(join(updateFolder, name));
        return { status: 200, type: 'application/octet-stream', content };
      } catch {
        return refuse(404, 'No such file.');
      }
    },
  };
}
