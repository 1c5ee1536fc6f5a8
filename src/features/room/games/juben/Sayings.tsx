import { useLayoutEffect, useRef } from "react";
import type { Script } from "./records";
import css from "./Sayings.module.css";

/** What players without a voice say. Scrolls to the newest text, and leaves what is read below in place. */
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
