/*
 * Draws the head of the room page, both for the placeholder and for the loaded room. Until the
 * config arrives, the name and the number of people come from the tapped card, if there is one.
 * After that the config supplies the name, and the number and the settings become buttons. A game
 * with rules adds a button for its help page.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { System } from "../../../base/phone/System";
import { getRoundOnline } from "../../../base/words/getRoundOnline";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { BaseWebviewScreen } from "../../../kit/web/openWeb";
import { stack } from "../../../toolkit/stack";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomConfig } from "../session/records";
import { roomMenuItems } from "../settings/roomMenuItems";
import { showRoomMenu } from "../settings/showRoomMenu";
import { R } from "./R";
import css from "./RoomHeader.module.css";
import type { RoomModel } from "./RoomModel";

export const RoomHeader = observer(function RoomHeader({ model: { room, stealth, card } }: { model: RoomModel }) {
  const { config, game } = room;
  const rules = game?.rules;
  // The value of rules goes into the address as the query of the help page. The button that calls
  // this is drawn only if rules is set.
  const showRules = () =>
    BaseWebviewScreen.show({ title: R.string("room_game_rules"), url: `${System.webDomain}help?q=${rules}` });
  // An "order" room without a game gets no popularity number; HostArea shows its orders instead.
  // The card's number is plain text, and is left out only when undefined, so a 0 is still shown.
  // Until the config is there, a settings icon without a button holds the place of the menu.
  return (
    <header className={css.header}>
      <div className={css.back}>
        <button type="button" data-whole aria-label={R.string("base_go_back")} onClick={() => stack.back()} />
        <Picture src={R.imagePath("back.svg")} color="same" />
        <h1>{(config ?? card)?.name}</h1>
      </div>
      {config && (game || config.types !== "order") && <HotNumber room={room} config={config} />}
      {!config && card?.online !== undefined && (
        <p className={css.hot}>
          <Picture src={R.imagePath("room_hot.svg")} />
          <NumText>{card.online}</NumText>
        </p>
      )}
      {rules && (
        <button type="button" className={css.tool} data-small aria-label={R.string("room_game_rules")} onClick={showRules}>
          <Picture src={R.imagePath("info.svg")} />
        </button>
      )}
      {config ? (
        <Operations room={room} stealth={stealth} />
      ) : (
        <span className={css.tool} data-later>
          <Picture src={R.imagePath("setting.svg")} />
        </span>
      )}
    </header>
  );
});

/** The room's popularity. An observer of its own, because the number changes with each visitor. */
const HotNumber = observer(function HotNumber({ room, config }: { room: ChatRoomData; config: RoomConfig }) {
  // The same rounded count goes into the label and the visible number, so a screen reader says
  // what the others see.
  const count = getRoundOnline(room.online, config.real, config.types);
  const open = () => getManager("room").openRoomAdminScreen({ rid: room.rid });
  return (
    <button type="button" className={css.hot} data-small aria-label={R.string("room_people", count)} onClick={open}>
      <Picture src={R.imagePath("room_hot.svg")} />
      <NumText>{count}</NumText>
    </button>
  );
});

/**
 * The settings button. It depends on the items this visitor may use, and is left out when there
 * are none, as it would open an empty menu.
 */
const Operations = observer(function Operations({ room, stealth }: Pick<RoomModel, "room" | "stealth">) {
  if (!roomMenuItems(room, stealth).length) return null;
  const show = () => showRoomMenu(room, stealth);
  return (
    <button type="button" className={css.tool} data-small aria-label={R.string("room_settings")} onClick={show}>
      <Picture src={R.imagePath("setting.svg")} />
    </button>
  );
});
