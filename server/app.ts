import type { HttpBindings } from '@hono/node-server';
import { type Context, Hono } from 'hono';

import { hashOf } from './account/secrets';
import { enterDiary, enterRecord, type Mark } from './base/access';
import type { Database } from './base/database';
import type {
  Call,
  DiaryCall,
  DiaryOf,
  Operation,
  Settings,
  User,
  UserCall,
} from './base/operation';
import { readFile, readJson, readRest } from './base/reading';
import { BUSY, NO_RECORD, Refusal, refuse, wrong } from './base/refusal';
import { operations } from './operations';
import { packedJson } from './packing';
import { addWebsite } from './website';

type Env = { Bindings: HttpBindings };

const EVERYWHERE = {
  'X-Content-Type-Options': 'nosniff',
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
};

async function answer(status: number, value?: unknown, accepted?: string): Promise<Response> {
  if (value === undefined) return new Response(null, { status: 204 });
  const { body, headers } = await packedJson(value, accepted);
  return new Response(body, {
    status,
    headers: { ...headers, 'Content-Type': 'application/json', 'Cache-Control': 'no-store' },
  });
}

/** Of an unforeseen error the user learns only that it may pass: the app tries again. */
function failure(error: unknown, request: string): Promise<Response> {
  if (error instanceof Refusal) return answer(error.status, { detail: error.detail });
  // A phone that lost its network while it was sending is nothing to report.
  const isGone = error instanceof Error && 'code' in error && error.code === 'ECONNRESET';
  if (!isGone) console.error(request, error);
  return answer(500, { detail: BUSY });
}

/** Sessions are kept under the hash of their token. */
function sessionOf(header: string | undefined): string | null {
  const token = /^Bearer\s+(\S+)$/i.exec(header ?? '')?.[1];
  return token ? hashOf(token) : null;
}

function signedIn(db: Database, session: string | null): User {
  const user = db.one<User>(
    `SELECT users.id, email, display_name, password_set_at
     FROM sessions JOIN users ON users.id = user_id WHERE token_hash = ?`,
    session,
  );
  return user ?? refuse(401, 'Not authenticated');
}

function inDiary(call: UserCall, { diary, who }: { diary: DiaryOf; who: Mark }): DiaryCall {
  if (typeof diary === 'function') {
    const member = enterRecord(call.db, diary(call), call.user.id, who);
    return { ...call, member, profileId: member.profile_id };
  }
  const named = {
    path: () => call.part('profileId'),
    query: () => call.query('profile_id'),
    body: () => call.body.profile_id,
  }[diary]();
  if (typeof named !== 'string' || !named) wrong('profile_id');
  return { ...call, member: enterDiary(call.db, named, call.user.id, who), profileId: named };
}

async function perform(operation: Operation, db: Database, settings: Settings, c: Context<Env>) {
  const { takes, who } = operation;
  const session = sessionOf(c.req.header('Authorization'));
  if (who !== 'everybody') signedIn(db, session);
  const call: Call = {
    db,
    settings,
    session,
    part: name => c.req.param(name) ?? '',
    query: name => {
      const value = c.req.query(name);
      return value === undefined || value === '' || value === 'null' ? null : value;
    },
    body: typeof takes === 'string' ? await readJson(c.env.incoming, takes) : {},
    file: typeof takes === 'number' ? await readFile(c.env.incoming, takes) : new Uint8Array(),
    address: c.env.incoming.socket.remoteAddress ?? '',
    now: db.now().toISOString(),
  };
  const run = () => {
    if (operation.who === 'everybody') return operation.run(call);
    // Asked once more: the session may have ended while the body was on its way.
    const userCall = { ...call, user: signedIn(db, session) };
    return operation.who === 'account'
      ? operation.run(userCall)
      : operation.run(inDiary(userCall, operation));
  };
  const result = operation.waits || operation.method === 'GET' ? await run() : db.together(run);
  return result instanceof Response ? result : answer(200, result, c.req.header('Accept-Encoding'));
}

export function createApp(db: Database, settings: Settings, webFolder: string): Hono<Env> {
  const app = new Hono<Env>();
  app.use(async (c, next) => {
    if (c.req.method === 'OPTIONS') c.res = new Response(null, { status: 204 });
    else await next();
    for (const [name, value] of Object.entries(EVERYWHERE)) c.res.headers.set(name, value);
  });
  for (const operation of operations) {
    app.on(operation.method, operation.path, async c => {
      try {
        return await perform(operation, db, settings, c);
      } catch (error) {
        await readRest(c.env.incoming);
        return failure(error, `${operation.method} ${operation.path}`);
      }
    });
  }
  addWebsite(app, webFolder);
  app.notFound(() => answer(404, { detail: NO_RECORD }));
  app.onError((error, c) => failure(error, `${c.req.method} ${c.req.path}`));
  return app;
}
