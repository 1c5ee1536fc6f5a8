import { useLayoutEffect, useRef } from "react";
import css from "./BotTranscript.module.css";
import type { Script } from "./records";

/** What simulated players have said, as text. Scrolls to the newest, without moving what is below. */
export function BotTranscript({ said }: Pick<Script, "said">) {
  const box = useRef<HTMLOListElement>(null);
  useLayoutEffect(() => {
    if (said.length) box.current?.scrollTo({ top: box.current.scrollHeight });
  }, [said.length]);
  return (
    <ol ref={box} className={css.sayings} role="log">
      {said.map(({ by, text }, index) => (
        <li key={index}>
          <b>{by}</b>
          {text}
        </li>
      ))}
    </ol>
  );
}
