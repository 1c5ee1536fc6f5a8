import { observer } from "mobx-react-lite";
import { getManager, hasManager } from "../../../base/managers";
import { Button } from "../../../kit/Button";
import { Picture } from "../../../kit/Picture";
import { R } from "../R";
import type { ChatModel } from "../screen/ChatModel";
import css from "./ChatBar.module.css";
import { Recorder } from "./Recorder";

export const ChatBar = observer(function ChatBar({ model }: { model: ChatModel }) {
  const { bar, notice, entry } = model;
  const { type, targetId } = entry.args;
  if (notice !== undefined) {
    return (
      <button type="button" className={css.notice} onClick={model.peer.reload}>
        {notice}
      </button>
    );
  }
  return (
    <footer className={css.bar}>
      <form action={bar.send}>
        <textarea
          value={bar.text}
          rows={1}
          placeholder={R.string("chat_input_hintext")}
          enterKeyHint="send"
          onChange={({ target }) => bar.write(target.value)}
          onFocus={() => bar.open(undefined)}
          onKeyDown={(event) => {
            if (event.key !== "Enter" || event.shiftKey || event.nativeEvent.isComposing) return;
            event.preventDefault();
            bar.send();
          }}
        />
        {bar.text.trim() && (
          <Button size="small" onTap={bar.send}>
            {R.string("chat_send")}
          </Button>
        )}
      </form>
      <div className={css.tools}>
        <button
          type="button"
          aria-label={R.string("chat_photo")}
          aria-busy={bar.sendPhoto.busy}
          onClick={() => bar.sendPhoto.run()}
        >
          <Picture src={R.imagePath("photo.svg")} width={26} />
        </button>
        <button
          type="button"
          aria-label={R.string("chat_voice")}
          aria-expanded={bar.panel === "voice"}
          onClick={() => bar.open("voice")}
        >
          <Picture src={R.imagePath(bar.panel === "voice" ? "voice_on.svg" : "voice.svg")} width={26} />
        </button>
        {type === "private" && hasManager("gift", "showPrivateGiftPanel") && (
          <button
            type="button"
            aria-label={R.string("chat_gift")}
            onClick={() => getManager("gift").showPrivateGiftPanel({ uid: targetId })}
          >
            <Picture src={R.imagePath("gift.svg")} width={28} />
          </button>
        )}
      </div>
      {bar.panel === "voice" && <Recorder model={bar.recorder} />}
    </footer>
  );
});
