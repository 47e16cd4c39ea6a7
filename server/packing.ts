import { buffer } from 'node:stream/consumers';
import { pipeline } from 'node:stream/promises';
import { promisify } from 'node:util';
import { brotliCompress, constants, createBrotliCompress, createGzip, gzip } from 'node:zlib';

import type { MiddlewareHandler } from 'hono';

const SHRINKS = /javascript|json|html|css|svg|font|ttf/;
const LEAST = 1_000;
const MOST_KEPT = 200;
const PIECE = 100;

const toGzip = promisify(gzip);
const toBrotli = promisify(brotliCompress);
/** Nearly as small as the best, in a twentieth of the time. */
const FILES = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };
/** Records are like those just before them: looking further back takes longer and finds nothing. */
const RECORDS = {
  params: { [constants.BROTLI_PARAM_QUALITY]: 4, [constants.BROTLI_PARAM_LGWIN]: 16 },
};

const accepts = (header: string, encoding: string) =>
  new RegExp(`\\b${encoding}\\b(?!\\s*;\\s*q=0(\\.0*)?\\s*(,|$))`).test(header);

const encodingFor = (accepted = '') => ['br', 'gzip'].find(name => accepts(accepted, name));

interface List {
  items: readonly unknown[];
}

const isLongList = (value: unknown): value is List =>
  typeof value === 'object' &&
  value !== null &&
  'items' in value &&
  Array.isArray(value.items) &&
  value.items.length > PIECE;

function* writeList({ items, ...others }: List) {
  yield '{"items":[';
  for (let from = 0; from < items.length; from += PIECE) {
    const piece = JSON.stringify(items.slice(from, from + PIECE)).slice(1, -1);
    yield from === 0 ? piece : `,${piece}`;
  }
  const end = JSON.stringify(others).slice(1);
  yield end === '}' ? ']}' : `],${end}`;
}

/**
 * The body of a JSON answer, and the headers that belong to it. A long list is packed while it is being written:
 * that takes half the time, and its whole text never stands in memory.
 */
export async function packedJson(
  value: unknown,
  accepted: string | undefined,
): Promise<{ body: BodyInit; headers: Record<string, string> }> {
  const encoding = encodingFor(accepted);
  if (!encoding) return { body: JSON.stringify(value), headers: {} };
  let pieces: Iterable<string>;
  if (isLongList(value)) pieces = writeList(value);
  else {
    const text = JSON.stringify(value);
    if (text.length < LEAST) return { body: text, headers: {} };
    pieces = [text];
  }
  const packer = encoding === 'br' ? createBrotliCompress(RECORDS) : createGzip();
  const body = new Uint8Array(await pipeline(pieces, packer, buffer));
  return { body, headers: { 'Content-Encoding': encoding } };
}

/** Texts shrink to a quarter and less. Each file is packed only once. */
export function packed(kept: Map<string, Promise<Buffer>>): MiddlewareHandler {
  return async (c, next) => {
    await next();
    const { status, headers, body } = c.res;
    const encoding = encodingFor(c.req.header('Accept-Encoding'));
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
      return encoding === 'br' ? toBrotli(plain, FILES) : toGzip(plain);
    };
    const size = headers.get('Content-Length');
    if (size !== null && Number(size) < LEAST) return;
    const key = `${encoding} ${c.req.path} ${headers.get('Last-Modified')} ${size}`;
    const before = kept.get(key);
    if (before) await body.cancel();
    const packing = before ?? pack();
    if (!before) {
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
