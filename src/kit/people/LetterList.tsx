import { type PointerEvent, type ReactNode, useRef, useState } from "react";
import { VList, type VListHandle } from "virtua";
import css from "./LetterList.module.css";
import type { FriendWithLetter } from "./sortByPinyin";

interface Props<Friend> {
  /** Sorted by letter. */
  rows: readonly FriendWithLetter<Friend>[];
  draw(friend: Friend): ReactNode;
}

/** An address book: a heading above the first row of each letter, and a bar of letters to jump there. */
export function LetterList<Friend extends { uid: number }>({ rows, draw }: Props<Friend>) {
  const list = useRef<VListHandle>(null);
  const [touched, touch] = useState<string>();
  const letters = [...new Set(rows.map(({ letter }) => letter))];

  const follow = ({ currentTarget: bar, clientY, buttons }: PointerEvent) => {
    if (!buttons) return;
    const { top, height } = bar.getBoundingClientRect();
    const at = Math.floor(((clientY - top) / height) * letters.length);
    const letter = letters[Math.min(Math.max(at, 0), letters.length - 1)];
    if (letter === touched) return;
    touch(letter);
    list.current?.scrollToIndex(rows.findIndex((row) => row.letter === letter));
  };
  const begin = (event: PointerEvent) => {
    event.currentTarget.setPointerCapture(event.pointerId);
    follow(event);
  };
  const end = () => touch(undefined);

  return (
    <div className={css.list}>
      <VList ref={list} data={rows}>
        {({ friend, letter }, index) => (
          <div key={friend.uid}>
            {letter !== rows[index - 1]?.letter && <h2 className={css.letter}>{letter}</h2>}
            {draw(friend)}
          </div>
        )}
      </VList>
      <ol className={css.bar} onPointerDown={begin} onPointerMove={follow} onPointerUp={end} onPointerCancel={end}>
        {letters.map((letter) => (
          <li key={letter}>{letter}</li>
        ))}
      </ol>
      {touched && <output className={css.hint}>{touched}</output>}
    </div>
  );
}
