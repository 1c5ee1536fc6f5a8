import { observer } from "mobx-react-lite";
import { useEffect, useReducer, useState } from "react";
import type { GameExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { getManager } from "../../../../base/managers";
import { Util } from "../../../../base/phone/Util";
import { fromJson, toInt, toObject, toText } from "../../../../base/read";
import { AsyncAction } from "../../../../kit/loading/AsyncAction";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { runAfter } from "../../../../toolkit/timers";
import { CardHeader } from "../parts/CardHeader";
import css from "../parts/parts.module.css";
import { YesNoButtons } from "../parts/YesNoButtons";
import { R } from "../R";
import { invitationSeconds, invitationStateOf, respondToInvitation } from "./invitation";

export const read = ({ icon, name, rid, token, time, state }: UnknownFields<GameExtra>) => ({
  rid: toText(rid),
  icon: toText(icon),
  name: toText(name),
  token: toText(token),
  time: toInt(time),
  state: toInt(state),
});

interface Props {
  data: ReturnType<typeof read>;
  message: MessageContent;
  own: boolean;
}

/** An invitation to a game. Both sides see its outcome. */
export const View = observer(function GameCard({ data, message, own }: Props) {
  const { icon, name, rid, token, time } = data;
  const [respond] = useState(() => new AsyncAction((accepts: boolean) => respondToInvitation(message, token, accepts)));
  const [, draw] = useReducer((count: number) => count + 1, 0);
  const { getUnix, getGameState, gameControllerSaveMessageId } = getManager("main");
  const now = getUnix();
  const state = getGameState(rid) || invitationStateOf({ ...data, ...toObject(fromJson(message.inlineExtra)) }, now);
  useEffect(() => gameControllerSaveMessageId(rid, message.messageId), [rid, message.messageId]);
  const { isAppActive } = Util; // re-renders after the phone has slept, which stops all timers
  useEffect(() => {
    if (state || !isAppActive) return;
    const life = new AbortController();
    runAfter((time + invitationSeconds + 1 - now) * 1000, life.signal, draw);
    return () => life.abort();
  }, [state, time, isAppActive]);
  const texts = R.array(own ? "chat_render_self_array" : "chat_render_array");
  return (
    <>
      <CardHeader icon={icon} title={name} line={R.string("invite_to_play_together")} />
      {state === 0 && !own ? (
        <YesNoButtons no={R.string("chat_reject")} yes={R.string("chat_accept")} busy={respond.busy} onAnswer={respond.run} />
      ) : (
        <p className={css.result}>{texts[state] ?? R.string("chat_error_data")}</p>
      )}
    </>
  );
});
