/*
 * Draws a room's public chat from its model: the lines, if the room's config displays messages,
 * and the welcome banners.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Boundary } from "../../../toolkit/Boundary";
import { ChatList } from "../../../toolkit/ChatList";
import type { ChatModel, ChatRow } from "./ChatModel";
import css from "./ChatPane.module.css";
import { ChatLine } from "./lines/ChatLine";
import { Welcomes } from "./welcome/Welcomes";

/** The public chat, and over it the banners of those who come in. */
export const ChatPane = observer(function ChatPane({ model }: { model: ChatModel }) {
  const { room, rows, welcomes } = model;
  // Made once, so that `ChatList` gets the same function at each redraw. The boundary around each
  // line keeps an error in one from taking down the others.
  const [draw] = useState(() => ({ message }: ChatRow) => (
    <Boundary onError={reportError}>
      <ChatLine room={room} message={message} />
    </Boundary>
  ));
  // `slice` reads the whole observable array while drawing, so a changed row list redraws the
  // pane.
  return (
    <section className={css.chat}>
      <div className={css.lines} role="log">
        {room.config?.displayMessage && <ChatList lines={rows.slice()} keyOf={keyOf} draw={draw} patience={5000} />}
      </div>
      <Welcomes model={welcomes} room={room} />
    </section>
  );
});

const keyOf = ({ id }: ChatRow) => id;
