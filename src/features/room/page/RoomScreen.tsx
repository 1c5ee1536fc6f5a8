/*
 * Draws a room page with a title bar above one of three contents: a loading sign, the closed
 * state, or the room with its number of people, seats, chat and bar. The open function creates the
 * RoomModel, and the components read the room's state from it.
 */
import { observer } from "mobx-react-lite";
import { storageUrl } from "../../../base/imageUrl";
import { BaseAppBar } from "../../../kit/BaseAppBar";
import { ErrorData } from "../../../kit/ErrorData";
import { Loading } from "../../../kit/Loading";
import type { Entry } from "../../../toolkit/PageStack";
import { RoomBar } from "../bar/RoomBar";
import { ChatPane } from "../chat/ChatPane";
import { R } from "../R";
import { SeatGrid } from "../seats/SeatGrid";
import { RoomModel } from "./RoomModel";
import css from "./RoomScreen.module.css";

export const open = (entry: Entry<{ rid: number }>) => new RoomModel(entry);

export const View = observer(function RoomScreen({ model }: { model: RoomModel }) {
  const { room } = model;
  // Uses the "normal" picture until the config names another one, so the page has a background
  // from the first draw.
  const ground = `url("${storageUrl(`static/background/room_background_${room.config?.background ?? "normal"}.jpg`)}")`;
  // Loading is tested before the error, so a new attempt shows the loading sign even if an earlier
  // message is still set.
  return (
    <main className={css.page} style={{ backgroundImage: ground }}>
      <BaseAppBar ground="clear" title={room.config?.name} />
      {room.loading ? <Loading /> : room.error ? <Closed model={model} /> : <Inside model={model} />}
    </main>
  );
});

const Closed = observer(function Closed({ model: { room } }: { model: RoomModel }) {
  // Closed serves two cases: an error that a tap tries to get past by loading again, and a room
  // that wants a password.
  if (!room.needPassword) return <ErrorData message={room.error ?? ""} onTap={room.loadConfig} />;
  // The room's message is the placeholder of the field, so it can be read whenever the field is
  // empty.
  return (
    <form className={css.password} action={(form) => void room.setPassword(`${form.get("password")}`)}>
      <input name="password" placeholder={room.error} aria-label={R.string("room_need_password")} />
    </form>
  );
});

const Inside = observer(function Inside({ model: { room, chat } }: { model: RoomModel }) {
  return (
    <>
      <p className={css.people}>{R.string("room_people", room.online)}</p>
      <SeatGrid room={room} />
      <ChatPane model={chat} />
      <RoomBar room={room} />
    </>
  );
});
