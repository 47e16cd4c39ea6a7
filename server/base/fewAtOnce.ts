import { IncomingMessage, type ServerOptions, ServerResponse } from 'node:http';
import type { Socket } from 'node:net';

import { callerOf } from './caller';

/**
 * Apps and proxies send one request after the other on a connection, but the next one may arrive before
 * the former has closed.
 */
const MOST = 10;

const underWay = new WeakMap<Socket, number>();
const countOf = (socket: Socket) => underWay.get(socket) ?? 0;

/**
 * Requests whose bodies are arriving without a length. Next to nobody sends such, and each may bring
 * thousands of pieces at once.
 */
let endless: IncomingMessage[] = [];

/** A moment later, because all that has come is read in a row. */
const forgetEnded = () =>
  setTimeout(() => {
    endless = endless.filter(({ complete, socket }) => !complete && !socket.destroyed);
    if (endless.length) forgetEnded();
  }).unref();

function isOneTooMany(incoming: IncomingMessage): boolean {
  if (countOf(incoming.socket) >= MOST) return true;
  if (!('transfer-encoding' in incoming.headers)) return false;
  const address = callerOf(incoming);
  if (endless.filter(other => callerOf(other) === address).length >= MOST) return true;
  if (endless.push(incoming) === 1) forgetEnded();
  return false;
}

/**
 * One request too many is taken for a change of protocol, which nobody offers: the platform closes the
 * connection at once. After `destroy` it would still read all that has arrived.
 */
class Incoming extends IncomingMessage {
  private isRefused?: boolean;

  get upgrade() {
    return (this.isRefused ??= isOneTooMany(this));
  }

  set upgrade(_) {}
}

class Outgoing extends ServerResponse {
  constructor(...of: ConstructorParameters<typeof ServerResponse>) {
    super(...of);
    const [incoming] = of;
    const { socket } = incoming;
    underWay.set(socket, countOf(socket) + 1);
    this.once('close', () => {
      underWay.set(socket, countOf(socket) - 1);
      // Nobody takes the body of such a request, so it could go on for ever.
      if (!incoming.complete && /^(GET|HEAD)$/.test(incoming.method ?? '')) socket.destroy();
    });
  }
}

/** Closes connections that send more at once than is worth reading. */
export const fewAtOnce = {
  IncomingMessage: Incoming,
  ServerResponse: Outgoing,
} as ServerOptions;
