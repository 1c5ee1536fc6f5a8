/*
 * Draws the bottom of a chat: suggestions, the text field, the row of tools and the panel that a
 * tool has opened. The parts share one `ChatBarModel`, which holds the text and the name of the
 * open panel, so the field, the tools and the panel stay in step without knowing each other. A
 * notice or a running warning blocks these parts together.
 */
import { observer } from "mobx-react-lite";
import { maxTextLength } from "../../../../wire/im";
import { Button } from "../../../kit/controls/Button";
import { SectionView } from "../../../kit/page/SectionView";
import { Picture } from "../../../kit/pictures/Picture";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import { isComposing } from "../../../toolkit/isComposing";
import { hideKeyboard, keepKeyboardProps } from "../../../toolkit/keyboard";
import { R } from "../R";
import type { ChatModel } from "../screen/ChatModel";
import css from "./ChatBar.module.css";
import type { ChatBarModel } from "./ChatBarModel";
import { chatWarning } from "./ChatWarning";
import { Recorder } from "./Recorder";
import { SuggestionRow } from "./SuggestionRow";
import { TileRow } from "./TileRow";
import { tilesFor } from "./tilesFor";
import { toolsFor } from "./toolsFor";
import { Warning } from "./Warning";

/**
 * `inert` takes the controls out of reach of taps and focus. The notice and the warning stand
 * outside that element, so the notice can still be tapped to reload the peer. The test is against
 * undefined, so even an empty notice blocks the bar.
 */
export const ChatBar = observer(function ChatBar({ model: { bar, notice, peer, suggestions } }: { model: ChatModel }) {
  return (
    <footer ref={bottomBarRef} className={css.bar}>
      <div inert={notice !== undefined || chatWarning.left > 0}>
        {suggestions && <SuggestionRow model={suggestions} />}
        <Field bar={bar} />
        <Tools bar={bar} />
        <Panel bar={bar} />
      </div>
      {notice !== undefined && (
        <button type="button" className={css.notice} onClick={peer.reload}>
          {notice}
        </button>
      )}
      <Warning />
    </footer>
  );
});

/** Whether Enter sends the message. On-screen keyboards of phones use it for a new line. */
const hasKeys = matchMedia("(pointer: fine)").matches;

/**
 * The text lives in the model, not in the textarea, so whatever changes `bar.text` shows up here.
 * The send button exists only while there is text.
 */
const Field = observer(function Field({ bar }: { bar: ChatBarModel }) {
  return (
    <form action={async () => bar.send()} {...keepKeyboardProps}>
      <span className={css.field} data-text={bar.text}>
        <textarea
          value={bar.text}
          rows={1}
          maxLength={maxTextLength}
          placeholder={R.string("chat_input_hintext")}
          enterKeyHint={hasKeys ? "send" : "enter"}
          onChange={({ target }) => bar.write(target.value)}
          onFocus={bar.close}
          onKeyDown={(event) => {
            // Shift+Enter still starts a new line. While an input method is composing, as for
            // Chinese, Enter confirms the candidate and must not send a half-written message.
            if (!hasKeys || event.key !== "Enter" || event.shiftKey || isComposing(event.nativeEvent)) return;
            // Keeps the textarea from also inserting a line break for the Enter that sends.
            event.preventDefault();
            bar.send();
          }}
        />
      </span>
      {bar.text && (
        <Button size="small" onTap={bar.send}>
          {R.string("chat_send")}
        </Button>
      )}
    </form>
  );
});

/**
 * The tools are worked out from the bar's state on each rendering. `aria-expanded` is left out for
 * a tool without a panel, since `panel && …` is then undefined.
 */
const Tools = observer(function Tools({ bar }: { bar: ChatBarModel }) {
  return (
    <div className={css.tools}>
      {toolsFor(bar).map(({ label, icon, panel, busy, act }) => (
        <button
          key={label}
          type="button"
          aria-label={label}
          aria-busy={busy}
          aria-expanded={panel && bar.panel === panel}
          onClick={() => {
            // Comes before the action, so that the keyboard is already told to go when a panel
            // opens at the bottom.
            hideKeyboard();
            act();
          }}
        >
          <Picture src={icon} width={26} />
        </button>
      ))}
    </div>
  );
});

/**
 * Shows at most one panel, chosen by name. Recorder and tiles are built here, while `content` from
 * the model is drawn whatever the panel's name is, so another panel can bring its own content
 * without a new branch.
 */
const Panel = observer(function Panel({ bar }: { bar: ChatBarModel }) {
  const { panel, content } = bar;
  // Without an open panel no element is left behind, so the bar ends with the tools.
  if (!panel) return null;
  return (
    <div className={css.panel}>
      {content && <SectionView of={content} />}
      {panel === "voice" && <Recorder model={bar.recorder} />}
      {panel === "extend" && (
        <TileRow tiles={tilesFor(bar).map(({ icon, ...tile }) => ({ ...tile, picture: <Picture src={icon} width={40} /> }))} />
      )}
    </div>
  );
});
