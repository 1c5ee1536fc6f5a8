import { reaction } from "mobx";
import { LoginEnded } from "./LoginEnded";
import { Session } from "./Session";

let life = new AbortController();

reaction(
  () => Session.uid,
  (_, last) => {
    if (!last) return; // what a guest has started goes on after his login
    const ended = life;
    life = new AbortController();
    ended.abort(new LoginEnded());
  },
);

/**
 * A signal that ends with the current login. Operations with several steps check it before each step, so that they do not go on
 * for the next account.
 */
export const loginLife = (): AbortSignal => life.signal;
