import { observer } from "mobx-react-lite";
import { type PacketExtra, packetKinds } from "../../../../wire/cards";
import { envelopeStates } from "../../../../wire/envelopes";
import type { UnknownFields } from "../../../../wire/replies";
import type { Serial } from "../../../../wire/requestSchema";
import { getManager } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { fromJson, oneOf, toObject, toSerial, toText } from "../../../base/read";
import { Picture } from "../../../kit/pictures/Picture";
import type { MessageContent } from "../../../link/im/MessageContent";
import css from "./cards.module.css";
import { TappableBox } from "./parts/TappableBox";
import { R } from "./R";

interface Packet {
  id: Serial;
  /** The giver's wish to a group. */
  wish: string;
}

export const place = "bare";

export const read = ({ type, id, description }: UnknownFields<PacketExtra>): Packet => ({
  id: toSerial(id),
  wish: oneOf(packetKinds, type) === "package" ? "" : toText(description),
});

/** A red envelope. Its own page shows what is in it, and for whom. */
export const View = observer(function PacketCard({ data: { id, wish }, message }: { data: Packet; message: MessageContent }) {
  const { conversationType, messageId, inlineExtra } = message;
  const type = conversationType === "group" ? "group" : "private";
  const isOpened = oneOf(envelopeStates, toObject(fromJson(inlineExtra)).display) === "result";
  return (
    <TappableBox
      className={css.packet}
      data-opened={isOpened}
      onTap={() => getManager("chat").openPacket({ type, id, messageId, isOpened })}
    >
      <span>
        <Picture src={R.imagePath("chat_package.svg")} width={30} />
        <span className={css.wish}>
          {wish || R.string("red_envelope")}
          {wish && <small>{R.string("get_red_envelope")}</small>}
        </span>
      </span>
      <small>
        {Util.appName}
        {R.string("red_envelope")}
      </small>
    </TappableBox>
  );
});
