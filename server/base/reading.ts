import type { IncomingMessage } from 'node:http';

import { type Body, isRecord } from './checks';
import { BUSY, refuse, TOO_LARGE, UNREADABLE, wrong } from './refusal';

export const MB = 1024 * 1024;
export const JSON_LIMIT = 5 * MB;
/** Forms that anybody may send. */
const FORM_LIMIT = 10_000;
const MOST_THROWN_AWAY = 10 * JSON_LIMIT;
/** Of all bodies under way: a server without memory helps nobody. */
const MOST_HELD = 300 * MB;
const DEEPEST = 64;
/** What the multipart form adds to its file. */
const FORM_ROOM = 10_000;

let held = 0;

/**
 * A body over the limit is read on and thrown away, because a connection that just closes would be tried again
 * for ever.
 */
async function readWithin(incoming: IncomingMessage, limit: number): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  let holding = 0;
  try {
    for await (const chunk of incoming.iterator({
      destroyOnReturn: false,
    }) as AsyncIterable<Buffer>) {
      size += chunk.length;
      if (size <= limit) {
        chunks.push(chunk);
        holding += chunk.length;
        held += chunk.length;
        if (held > MOST_HELD) refuse(503, BUSY);
      } else {
        chunks.length = 0;
        held -= holding;
        holding = 0;
      }
      if (size > Math.max(limit * 10, MOST_THROWN_AWAY)) break;
    }
  } finally {
    held -= holding;
  }
  if (size > limit) refuse(413, TOO_LARGE);
  return Buffer.concat(chunks);
}

/** Before a refusal, so that it reaches an app that is still sending. */
export async function readRest(incoming: IncomingMessage) {
  if (incoming.complete || incoming.destroyed || incoming.readableDidRead) return;
  await readWithin(incoming, JSON_LIMIT * 4).catch(() => undefined);
}

function isDeeperThan(value: unknown, levels: number): boolean {
  if (typeof value !== 'object' || value === null) return false;
  return levels === 0 || Object.values(value).some(part => isDeeperThan(part, levels - 1));
}

export async function readJson(incoming: IncomingMessage, takes: 'json' | 'form'): Promise<Body> {
  const bytes = await readWithin(incoming, takes === 'form' ? FORM_LIMIT : JSON_LIMIT);
  let body: unknown;
  try {
    body = JSON.parse(bytes.toString('utf8'));
  } catch {
    refuse(400, UNREADABLE);
  }
  // What is nested without end can be read but not written again.
  if (!isRecord(body) || isDeeperThan(body, DEEPEST)) refuse(400, UNREADABLE);
  return body;
}

export async function readFile(incoming: IncomingMessage, limit: number): Promise<Uint8Array> {
  const bytes = await readWithin(incoming, limit + FORM_ROOM);
  // React Native's types, which stand for the whole project, know no reading of forms.
  const form = (await new Response(new Uint8Array(bytes), {
    headers: { 'Content-Type': incoming.headers['content-type'] ?? '' },
  })
    .formData()
    .catch(() => refuse(400, UNREADABLE))) as unknown as {
    get: (name: string) => File | string | null;
  };
  const file = form.get('file');
  if (file === null || typeof file === 'string') wrong('file');
  if (file.size > limit) refuse(413, TOO_LARGE);
  return new Uint8Array(await file.arrayBuffer());
}

const starts: readonly [type: string, matches: (head: string) => boolean][] = [
  ['image/jpeg', head => head.startsWith('\u00ff\u00d8\u00ff')],
  ['image/png', head => head.startsWith('\u0089PNG\r\n\u001a\n')],
  ['image/webp', head => head.startsWith('RIFF') && head.slice(8) === 'WEBP'],
  ['application/pdf', head => head.startsWith('%PDF-')],
];

/** Judged by the first bytes, never by a name or a header. */
export function typeOfFile(bytes: Uint8Array): string | null {
  const head = String.fromCharCode(...bytes.subarray(0, 12));
  return starts.find(([, matches]) => matches(head))?.[0] ?? null;
}

export const isImage = (type: string | null): type is string => type?.startsWith('image/') ?? false;
