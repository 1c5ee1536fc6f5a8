import { useLayoutEffect, useRef } from "react";
import type { Script } from "./records";
import css from "./Sayings.module.css";

/** What simulated players have said, as text. Scrolls to the newest, without moving what is below. */
export function Sayings({ said }: Pick<Script, "said">) {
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
