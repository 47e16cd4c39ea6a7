import { IncomingMessage, type ServerOptions, ServerResponse } from 'node:http';
import type { Socket } from 'node:net';
import { setImmediate as breath } from 'node:timers/promises';

import { callerOf } from './caller';

/**
 * Apps and proxies send one request after the other on a connection, but the next one may arrive before
 * the former has closed.
 */
const MOST = 10;
/** Each piece of a body costs time, and no network cuts a body into so many small ones. */
const MANY_PIECES = 1_000;
const LEAST_PIECE = 100;
const SHUT_OUT_MS = 1_000;

const underWay = new WeakMap<Socket, Set<ServerResponse>>();
const answersOn = (socket: Socket) => underWay.get(socket) ?? new Set();

/** Addresses that have just sent too many pieces. */
const shutOut = new Set<string>();

/** The sender's other connections may bring as many pieces. */
function giveUp(incoming: IncomingMessage) {
  const address = callerOf(incoming);
  shutOut.add(address);
  setTimeout(() => shutOut.delete(address), SHUT_OUT_MS).unref();
  incoming.socket.destroy();
}

/** What arrives together is one piece, unless the body has no length. */
const isInPieces = ({ headers }: IncomingMessage) => 'transfer-encoding' in headers;

class Incoming extends IncomingMessage {
  private isRefused?: boolean;
  private pieces = 0;
  private size = 0;

  /**
   * What is refused is taken for a change of protocol, which nobody offers: after `destroy` alone, the
   * platform would still read all that has arrived.
   */
  get upgrade() {
    this.isRefused ??=
      answersOn(this.socket).size >= MOST || (isInPieces(this) && shutOut.has(callerOf(this)));
    if (this.isRefused) {
      this.socket.destroy();
      // The platform forgets them here.
      for (const answer of answersOn(this.socket)) answer.destroy();
    }
    return this.isRefused;
  }

  set upgrade(_) {}

  /** Gets each piece of the body from the platform, and null at its end. */
  override push(piece: Buffer | null) {
    if (this.socket.destroyed) return true;
    if (!piece) return super.push(piece);
    this.pieces += 1;
    this.size += piece.length;
    if (this.pieces > MANY_PIECES && this.size < this.pieces * LEAST_PIECE) giveUp(this);
    return super.push(piece);
  }
}

class Outgoing extends ServerResponse {
  constructor(...of: ConstructorParameters<typeof ServerResponse>) {
    super(...of);
    const [incoming] = of;
    const { socket } = incoming;
    underWay.set(socket, answersOn(socket).add(this));
    // Those that came together count together, however fast they are answered.
    const closed = new Promise(done => this.once('close', done));
    void Promise.all([closed, breath()]).then(() => answersOn(socket).delete(this));
    this.once('close', () => {
      // Nobody takes the body of such a request, so its pieces could come for ever.
      if (isInPieces(incoming) && !incoming.complete && !socket.destroyed) giveUp(incoming);
    });
  }
}

/** Closes connections that send more at once than is worth reading. */
export const fewAtOnce = {
  IncomingMessage: Incoming,
  ServerResponse: Outgoing,
} as ServerOptions;
