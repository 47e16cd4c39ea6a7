import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

import type { MiddlewareHandler } from 'hono';

const SHRINKS = /javascript|json|html|css|svg|font|ttf/;
const LEAST = 1_000;
const MOST_KEPT = 200;

const toGzip = promisify(gzip);
const toBrotli = promisify(brotliCompress);
/** Nearly as small as the best, in a twentieth of the time. */
const QUICK = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };

const accepts = (header: string, encoding: string) =>
  new RegExp(`\\b${encoding}\\b(?!\\s*;\\s*q=0(\\.0*)?\\s*(,|$))`).test(header);

/**
 * Texts shrink to a quarter and less, which a phone in a weak network feels. With `kept` each file is packed only
 * once.
 */
export function packed(kept?: Map<string, Promise<Buffer>>): MiddlewareHandler {
  return async (c, next) => {
    await next();
    const { status, headers, body } = c.res;
    const accepted = c.req.header('Accept-Encoding') ?? '';
    const encoding = ['br', 'gzip'].find(name => accepts(accepted, name));
    const suits =
      encoding &&
      body &&
      c.req.method !== 'HEAD' &&
      status !== 206 &&
      !headers.has('Content-Encoding') &&
      SHRINKS.test(headers.get('Content-Type') ?? '');
    if (!suits) return;
    const pack = async () => {
      const plain = await c.res.arrayBuffer();
      return encoding === 'br' ? toBrotli(plain, QUICK) : toGzip(plain);
    };
    const size = headers.get('Content-Length');
    if (size !== null && Number(size) < LEAST) return;
    const key = `${encoding} ${c.req.path} ${headers.get('Last-Modified')} ${size}`;
    const before = kept?.get(key);
    if (before) await body.cancel();
    const packing = before ?? pack();
    if (kept && !before) {
      if (kept.size >= MOST_KEPT) kept.clear();
      kept.set(key, packing);
      // A read that failed must not fail for ever.
      packing.catch(() => kept.delete(key));
    }
    c.res = new Response(new Uint8Array(await packing), c.res);
    // The framework copies the old headers into the new answer, so they change last.
    c.res.headers.delete('Content-Length');
    c.res.headers.set('Content-Encoding', encoding);
    c.res.headers.append('Vary', 'Accept-Encoding');
  };
}
