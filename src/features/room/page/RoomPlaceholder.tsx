/*
 * Stands in for the room while it loads and after loading has failed. It uses the style modules of
 * the page, the host area and the seats, so that its outline matches the room that replaces it.
 * The card, if there is one, supplies the host's face and name; the chat area shows the progress,
 * or the error with a button to try again.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Button } from "../../../kit/controls/Button";
import { Avatar } from "../../../kit/people/Avatar";
import type { RoomPreview } from "../register";
import seats from "../seats/UserListNormal.module.css";
import page from "./ChatRoomScreen.module.css";
import { earlyTapRef } from "./earlyTapRef";
import host from "./HostArea.module.css";
import { R } from "./R";
import { RoomHeader } from "./RoomHeader";
import type { RoomModel } from "./RoomModel";
import css from "./RoomPlaceholder.module.css";

/**
 * Numbers for the eight empty seats, also used as their keys. The bar at the bottom takes the
 * first four.
 */
const places = [1, 2, 3, 4, 5, 6, 7, 8];

/** Whether the host is known to sit above the seats: games have no place for him, and some rooms one at the side. */
const isAbove = (card: RoomPreview | undefined) => card?.isGame === false && card.types !== "order" && card.types !== "cp-love";

/** The room before its state has loaded. Shows the data of the tapped card at once, and placeholders after a moment. */
export const RoomPlaceholder = observer(function RoomPlaceholder({ model }: { model: RoomModel }) {
  const { room, card } = model;
  // Made once for each mounted placeholder. A new ref on each draw would make React detach the old
  // one and attach it again.
  const [ref] = useState(() => earlyTapRef(room));
  // Without a card, or with one whose isGame is not exactly false, isAbove is false and the host
  // gets the late class, like the seats. The empty seats and the bar are hidden from screen
  // readers, which get the progress or the alert instead.
  return (
    <>
      <RoomHeader model={model} />
      <div className={page.table}>
        <section ref={ref} className={`${host.host} ${isAbove(card) ? "" : page.late}`}>
          <span className={css.face} data-later>
            {card && <Avatar icon={card.icon} size={66} />}
          </span>
          <p className={host.name}>{card?.host}</p>
        </section>
        <ol className={`${seats.seats} ${page.late}`} aria-hidden="true">
          {places.map((place) => (
            <li key={place} className={seats.cell}>
              <span className={css.seat} data-later />
              <span className={seats.label} />
            </li>
          ))}
        </ol>
      </div>
      <section className={css.chat}>
        {room.loading ? (
          <p className={css.line} role="progressbar" aria-label={R.string("room_entering")}>
            <i />
            <i />
            <i />
          </p>
        ) : (
          <>
            <p className={css.line} role="alert">
              {room.error}
            </p>
            <Button onTap={room.retry}>{R.string("room_try_again")}</Button>
          </>
        )}
      </section>
      <footer className={css.bar} aria-hidden="true">
        {places.slice(0, 4).map((place) => (
          <span key={place} data-later />
        ))}
      </footer>
    </>
  );
});
