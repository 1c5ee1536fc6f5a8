import { useEffect, useState } from "react";
import { ensureLogin } from "../../../kit/login/ensureLogin";
import { Picture } from "../../../kit/pictures/Picture";
import { motionLevel } from "../../../toolkit/motionLevel";
import css from "./FollowOrChat.module.css";
import { R } from "./R";

interface Props {
  name: string;
  follow: boolean;
  onFollowClick: (() => unknown) | undefined;
  onChatClick: (() => void) | undefined;
}

/** Follows the person, and afterwards opens a chat with him. Takes the follow back if it fails. */
export function FollowOrChat({ name, follow, onFollowClick, onChatClick }: Props) {
  const [state, setState] = useState<"apart" | "rising" | "followed">(follow ? "followed" : "apart");
  useEffect(() => setState((now) => (!follow ? "apart" : now === "rising" ? now : "followed")), [follow]);
  const tap = async () => {
    if (state === "followed") return onChatClick?.();
    if (!ensureLogin()) return;
    setState(motionLevel() === "all" ? "rising" : "followed");
    if ((await onFollowClick?.()) === false) setState("apart");
  };
  const icon = { apart: "icon_follow.png", rising: "ic_followed.png", followed: "icon_chat.png" } as const;
  return (
    <button
      key={state === "followed" ? "chat" : "follow"}
      type="button"
      className={css.button}
      data-state={state}
      data-small
      aria-label={R.string(state === "followed" ? "chat_with" : "follow", name)}
      onClick={tap}
      onAnimationEnd={() => setState("followed")}
    >
      <Picture src={R.imagePath(icon[state])} />
    </button>
  );
}
