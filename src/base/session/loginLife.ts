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

/** A signal that ends with the login. Check it before each step of an operation, which must not go on for the next account. */
export const loginLife = (): AbortSignal => life.signal;
