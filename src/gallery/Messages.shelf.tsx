/*
 * Shows how messages are drawn by cards. Two cards are registered when the module loads, one to
 * vote with and one that throws. `Show` then loads the cards for four sample messages and draws
 * each message in the look of the place its card asks for.
 */
import { runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useState } from "react";
import { fromJson, toObject } from "../base/read";
import { Button } from "../kit/controls/Button";
import { MessageCard } from "../kit/messages/MessageCard";
import { type CardPlace, loadCards, registerCard } from "../link/im/cards";
import { MessageContent } from "../link/im/MessageContent";

export const title = "消息卡片";

/** Saves the choice in the message itself, because these messages are in no chat (see `saveMessageAnswer`). */
const Vote = observer(function Vote({ message }: { message: MessageContent }) {
  // The answer is read back from the message at each drawing, so there is no state here. The
  // messages live outside `Show`, so an answer is still there when the shelf is opened again.
  const { ok } = toObject(fromJson(message.inlineExtra));
  if (ok) return <p>已选：{`${ok}`}</p>;
  // Replaces the whole `inlineExtra`, so anything else in it is lost. The write is in an action
  // because MobX expects changes of observed state there.
  const answer = (ok: string) => runInAction(() => (message.inlineExtra = JSON.stringify({ ok })));
  return (
    <div style={{ display: "flex", gap: 8, padding: 12 }}>
      <Button size="small" onTap={() => answer("满意")}>
        满意
      </Button>
      <Button size="small" kind="plain" onTap={() => answer("不满意")}>
        不满意
      </Button>
    </div>
  );
});
/**
 * Throws on purpose, to show what `MessageCard` leaves of a message whose card fails.
 */
const Broken = (): ReactNode => {
  throw new Error("A card that cannot draw its message");
};
/**
 * Wraps a view as the loader that `registerCard` takes. `read` accepts any message, since the
 * samples hold nothing to check.
 */
const draws = (View: (props: { message: MessageContent }) => ReactNode, place: CardPlace) => async () => ({
  read: () => true,
  View,
  place,
});
// The key joins the content's type and the type in its extra: "text" and "gallery.vote". It must
// match the samples below.
registerCard("text/gallery.vote", draws(Vote, "bare"));
registerCard("text/gallery.broken", draws(Broken, "row"));

/**
 * `extra` is JSON in a text, not an object. The samples share one id, so the list below uses their
 * content as the key.
 */
const text = (content: string, extra?: string) =>
  MessageContent.fromJson({ messageId: 1, messageDirection: "RECEIVE", content: { type: "text", content, extra } });
const messages = [
  text("今晚几点开黑？"),
  text("进来听歌吧", '{"url":"help"}'),
  text("请评价这次服务", '{"type":"gallery.vote"}'),
  text("坏掉的卡片只剩文字", '{"type":"gallery.broken"}'),
];

const looks = { bubble: { padding: 12, borderRadius: 15, background: "var(--fill)" }, bare: {}, row: { width: "100%" } };

export function Show() {
  const [shown, setShown] = useState(false);
  // `void` makes the effect return undefined; React would take a returned value for a cleanup
  // function.
  useEffect(() => void loadCards(messages).then(() => setShown(true)), []);
  return (
    shown &&
    messages.map((message) => (
      <figure key={message.content}>
        <MessageCard message={message}>{(content, place) => <div style={looks[place]}>{content}</div>}</MessageCard>
      </figure>
    ))
  );
}
