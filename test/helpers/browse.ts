import { request } from 'node:http';

/**
 * What a browser gets at an address, or for a form that it sends there. It finds every name below
 * `localhost` on this computer, as Node does not.
 */
export function browse(url: string, form?: Record<string, string>): Promise<string> {
  const options = {
    method: form ? 'POST' : 'GET',
    hostname: '127.0.0.1',
    headers: { host: new URL(url).host },
  };
  return new Promise((done, fail) => {
    const sent = request(url, options, async (reply) => {
      let text = '';
      for await (const piece of reply.setEncoding('utf8')) text += piece;
      const next = reply.headers.location;
      done(next ? browse(next) : text);
    });
    sent.on('error', fail).end(form && new URLSearchParams(form).toString());
  });
}
