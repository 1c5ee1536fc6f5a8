/*
 * Shows the user's rooms as buttons and hands the tapped one to its caller. The `display` of a
 * room selects its picture and label, and a room without one gets no button.
 */
import { Picture } from "../../kit/pictures/Picture";
import type { OwnRoom } from "./ownRoomApi";
import { R } from "./R";
import css from "./RoomKindSheet.module.css";

/**
 * A vip and a private room look the same here, but InitOperate asks for friends only before a new
 * private one.
 */
const kinds = {
  fleet: { label: "room_family_room", picture: "room_fleet.png" },
  vip: { label: "room_personal_room", picture: "room_private.png" },
  private: { label: "room_personal_room", picture: "room_private.png" },
  business: { label: "room_business_room", picture: "room_business.png" },
} as const;

interface Props {
  rooms: readonly OwnRoom[];
  onChosen(room: OwnRoom): void;
}

/** Lets the user choose one of his kinds of rooms. */
export const RoomKindSheet = ({ rooms, onChosen }: Props) => (
  <ul className={css.kinds} aria-label={R.string("room_my_kinds")}>
    {rooms.map((room) => {
      // Also serves as the key, so the list relies on having one room of a kind at most.
      const { display } = room;
      return (
        display && (
          <li key={display}>
            <button type="button" onClick={() => onChosen(room)}>
              <Picture src={R.imagePath(kinds[display].picture)} width={60} />
              {R.string(kinds[display].label)}
            </button>
          </li>
        )
      );
    })}
  </ul>
);
