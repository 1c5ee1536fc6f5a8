/*
 * Draws the room page from the RoomModel that open creates. View chooses between the password
 * form, the placeholder and the room itself. Inside the room, a game either fills the page or
 * takes the place of the seats in the usual layout. Layers registered by other areas come after
 * this content or within the message list, depending on their place.
 */
import { observer } from "mobx-react-lite";
import { storageUrl } from "../../../base/media/imageUrl";
import { ErrorBoundary } from "../../../toolkit/ErrorBoundary";
import { overlays } from "../../../toolkit/overlays";
import type { Entry } from "../../../toolkit/PageStack";
import { RoomBar } from "../bar/RoomBar";
import { MessageList } from "../chat/MessageList";
import { resumeVisit } from "../float/resumeVisit";
import { TopLive } from "../float/TopLive";
import { PremadeRecruitFloatingView } from "../queue/PremadeRecruitFloatingView";
import { QueueBadges } from "../queue/QueueBadges";
import { UserListNormal } from "../seats/UserListNormal";
import css from "./ChatRoomScreen.module.css";
import { HostArea } from "./HostArea";
import { LoveSteps } from "./LoveSteps";
import { RoomHeader } from "./RoomHeader";
import { RoomModel } from "./RoomModel";
import { RoomPassword } from "./RoomPassword";
import { RoomPlaceholder } from "./RoomPlaceholder";

// Runs once when this module loads, not with each page, so the floating view belongs to no single
// room page.
overlays.show("float", <TopLive />);
setTimeout(resumeVisit); // later, so that a room page that has just loaded this code enters its room first

/**
 * Has effects before anything is drawn: the constructor enters the room and starts its listeners
 * and timers.
 */
export const open = (entry: Entry<{ rid: number }>) => new RoomModel(entry);

export const View = observer(function ChatRoomScreen({ model }: { model: RoomModel }) {
  const { room } = model;
  // Comes before the test of loading and error, because the form shows both itself. The
  // placeholder would otherwise replace the form during a password check, and the keyboard would
  // close.
  if (room.needPassword) return <RoomPassword room={room} />;
  const isIn = !room.loading && room.error === undefined;
  // Ground stands outside the choice, so the background pictures stay mounted when the placeholder
  // gives way to the room.
  return (
    <main className={css.page}>
      <Ground room={room} />
      {isIn ? <Inside model={model} /> : <RoomPlaceholder model={model} />}
    </main>
  );
});

const Inside = observer(function Inside({ model }: { model: RoomModel }) {
  const { played } = model.room;
  // Layers for "page" are drawn with a full-page game too. Those for "chat" are not, as they live
  // in the message list of Usual.
  return (
    <>
      {played?.model.fillsPage ? <played.View model={played.model} /> : <Usual model={model} />}
      <Layers model={model} place="page" />
    </>
  );
});

/**
 * Draws the layers of one place. Each has its own error boundary, so a layer that fails to draw is
 * reported and leaves the others and the room standing.
 */
const Layers = observer(({ model, place }: { model: RoomModel; place: RoomModel["layers"][number]["place"] }) =>
  model.layers
    .filter((layer) => layer.place === place)
    .map((layer) => (
      <div key={layer.id} className={css.layer}>
        <ErrorBoundary onError={reportError}>
          <layer.View model={layer.model} />
        </ErrorBoundary>
      </div>
    )),
);

const Usual = observer(function Usual({ model }: { model: RoomModel }) {
  const { room, chat } = model;
  const { played } = room;
  // A game replaces the host, the love steps and the seats together, while the header, bar, queues
  // and chat stay around it.
  return (
    <>
      <RoomHeader model={model} />
      <div className={css.table}>{played ? <played.View model={played.model} /> : <Seats room={room} />}</div>
      <RoomBar room={room} />
      <div className={css.queues} data-low={played !== undefined || room.config?.types === "cp-love"}>
        <QueueBadges room={room} />
      </div>
      <MessageList model={chat}>
        <Layers model={model} place="chat" />
      </MessageList>
      <div className={css.recruit}>
        <PremadeRecruitFloatingView room={room} />
      </div>
    </>
  );
});

/**
 * LoveSteps draws nothing outside "cp-love" rooms, so elsewhere the seats follow the host
 * directly.
 */
const Seats = ({ room }: Pick<RoomModel, "room">) => (
  <>
    <HostArea room={room} />
    <LoveSteps room={room} />
    <UserListNormal room={room} />
  </>
);

/**
 * The name "normal" gives static/background/room_background_normal.jpg, with ?v=2 added after
 * storageUrl has built the address. A new number makes browsers fetch the pictures again instead
 * of using cached ones.
 */
const groundUrl = (name: string) => `${storageUrl(`static/background/room_background_${name}.jpg`)}?v=2`;

/** The room's background. The usual one lies below it, for slow connections and during changes. */
const Ground = observer(function Ground({ room: { config } }: Pick<RoomModel, "room">) {
  // The key makes React create a new image when the background changes. A reused one would still
  // have the data-here mark from its last load, and the new picture would not fade in.
  return (
    <>
      <GroundPicture url={groundUrl("normal")} isLate />
      {config && <GroundPicture key={config.background} url={groundUrl(config.background)} />}
    </>
  );
});

/** A background picture that fades in over the one before. */
const GroundPicture = ({ url, isLate }: { url: string; isLate?: boolean }) => (
  <img
    className={`${css.ground} ${isLate ? css.late : ""}`}
    src={url}
    alt=""
    onLoad={({ currentTarget }) => void (currentTarget.dataset.here = "")}
  />
);
