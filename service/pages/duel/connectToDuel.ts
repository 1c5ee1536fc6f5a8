import type { DuelParams } from "../../../wire/duel";
import type { BoardState, DuelBoardMessage } from "../../areas/duel/Rules";

declare global {
  interface Window {
    __config: DuelParams;
  }
}

/** After this many milliseconds without a message the connection counts as lost, because browsers may not notice. */
const patience = 6000;
/** Close codes after which the page does not reconnect: the game is open elsewhere, or not available any more. */
const final = [4001, 4004];

/**
 * Connects to the service, and reconnects while the page is open. `listener` gets each change, and undefined without a
 * connection.
 */
export function connectToDuel(listener: (table: BoardState | undefined) => void) {
  const { uid, address, token } = window.__config;
  let socket: WebSocket;
  let heardAt = 0;
  const send = (word: DuelBoardMessage) => socket.readyState === WebSocket.OPEN && socket.send(JSON.stringify(word));
  const connect = () => {
    const mine = new WebSocket(address);
    socket = mine;
    heardAt = performance.now();
    mine.onopen = () => send({ uid, token });
    mine.onmessage = ({ data }) => {
      heardAt = performance.now();
      if (mine === socket) listener(JSON.parse(data));
    };
    mine.onclose = ({ code }) => {
      if (mine !== socket) return;
      listener(undefined);
      if (final.includes(code)) clearInterval(watch);
      else setTimeout(() => mine === socket && connect(), 700);
    };
  };
  connect();
  const watch = setInterval(() => {
    if (performance.now() - heardAt < patience) return void send({ alive: true });
    listener(undefined);
    connect();
  }, 2000);
  return send;
}
