/*
 * Lays out the middle of the room for a guess game. The drawer gets a `Pad` with a `ControlBar`,
 * the others a `Drawing` of the received trace. `Prompt` stands below the board, and `Cover` adds
 * the choice of a word or the wait for it. As observers, these two follow the model on their own,
 * so new words need not redraw the board.
 */
import { observer } from "mobx-react-lite";
import type { CSSProperties } from "react";
import { Picture } from "../../../../../kit/pictures/Picture";
import { viewport } from "../../../../../toolkit/PhoneFrame";
import boardCss from "../board/board.module.css";
import { ControlBar } from "../board/ControlBar";
import { Drawing } from "../board/Drawing";
import { Pad } from "../board/Pad";
import type { GuessGame } from "../GuessGame";
import { R } from "../R";
import { SelectingWord } from "./SelectingWord";
import css from "./Stage.module.css";
import { WaitingWord } from "./WaitingWord";

/** The board and what stands below it. Between games a banner replaces them. */
export const Stage = observer(function Stage({ model }: { model: GuessGame }) {
  const { isRunning, draws, sketch, tool, trace, hasJustChosen } = model;
  // Shared by both branches, so the stage has the same class and height variable with or without a
  // game. A viewport height of 800 gives "800px".
  const place = { className: css.stage, style: { "--screen": `${viewport.height}px` } as CSSProperties };
  if (!isRunning)
    return (
      <section {...place}>
        <div className={css.banner}>
          <Picture src={R.imagePath("guess/banner.png")} />
          <h2>{R.string("room_guess_title")}</h2>
        </div>
      </section>
    );
  // a tap draws no dot if it closes a tool, or ends a double tap on the word
  const close = tool || hasJustChosen ? () => model.open() : undefined;
  return (
    <section {...place}>
      <div className={css.board}>{draws ? <Pad sketch={sketch} onClose={close} /> : <Drawing trace={trace} />}</div>
      <div className={boardCss.tools}>
        {draws && <ControlBar sketch={sketch} open={tool} onOpen={model.open} />}
        <Prompt model={model} />
      </div>
      <Cover model={model} />
    </section>
  );
});

const Cover = observer(function Cover({ model }: { model: GuessGame }) {
  // `choose` and `loadWords` are handed on as bare functions, as `open` is in `Stage`, so they
  // must work without their object.
  const { game, isDrawer, words, drawer } = model;
  // Unmounting here also drops the state of `SelectingWord`, such as a used refresh.
  if (game.phase !== "choose") return null;
  return (
    <div className={css.cover}>
      {isDrawer ? (
        <SelectingWord words={words} onSelect={model.choose} onRefresh={model.loadWords} />
      ) : (
        drawer && <WaitingWord position={drawer} />
      )}
    </div>
  );
});

const Prompt = observer(function Prompt({ model: { prompt } }: { model: GuessGame }) {
  // The model decides whether there is a prompt and whose it is; `isOwn` reaches the styles as the
  // text "true" or "false".
  if (!prompt) return null;
  return (
    <p className={css.prompt} data-own={prompt.isOwn}>
      {prompt.label}：<strong>{prompt.text}</strong>
    </p>
  );
});
