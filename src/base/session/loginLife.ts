import { reaction } from "mobx";
import { LoginEnded } from "./LoginEnded";
import { Session } from "./Session";

let life = new AbortController();

reaction(
  () => Session.uid,
  (_, last) => {
    if (!last) return; // what a guest has begun goes on in his own name
    const ended = life;
    life = new AbortController();
    ended.abort(new LoginEnded());
  },
);

/** Ends with the login that runs now. What takes several steps asks it before each one: the next account on this phone never wanted it. */
export const loginLife = (): AbortSignal => life.signal;
