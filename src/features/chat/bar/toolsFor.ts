import { getManager } from "../../../base/managers";
import { System } from "../../../base/phone/System";
import { Util } from "../../../base/phone/Util";
import { R } from "../R";
import type { ChatBarModel, PanelName } from "./ChatBarModel";

export interface ChatTool {
  label: string;
  icon: string;
  /** The panel that a tap opens. */
  panel?: PanelName;
  busy?: boolean;
  act(): unknown;
}

/** The buttons below the field, by the kind of conversation. */
export function toolsFor(bar: ChatBarModel): ChatTool[] {
  const { type, targetId } = bar.place;
  const isHouse = type === "private" && System.isSystemUser(targetId);
  const isPerson = type === "private" && !isHouse;
  const isReviewed = Util.isAndroidVerify;
  const panel = (name: PanelName, label: string, icon: string, on: string): ChatTool => {
    return { label, icon: bar.panel === name ? on : icon, panel: name, act: () => bar.open(name) };
  };
  const { sendPhoto, askTruthQuestion } = bar;
  const tools: [boolean, ChatTool][] = [
    [true, panel("emote", R.string("chat_emoji"), R.imagePath("emote.svg"), R.imagePath("emote_on.svg"))],
    [true, { label: R.string("chat_photo"), icon: R.imagePath("photo.svg"), busy: sendPhoto.busy, act: sendPhoto.run }],
    [!isHouse, panel("voice", R.string("chat_voice"), R.imagePath("voice.svg"), R.imagePath("voice_on.svg"))],
    [isPerson && !isReviewed, panel("game", R.string("chat_game"), R.imagePath("game.svg"), R.imagePath("game_on.svg"))],
    [
      isPerson,
      { label: R.string("chat_truth"), icon: R.imagePath("truth.svg"), busy: askTruthQuestion.busy, act: askTruthQuestion.run },
    ],
    [isPerson && !isReviewed, panel("light", R.string("chat_skills"), R.imagePath("light.svg"), R.imagePath("light_on.svg"))],
    [
      isPerson && !isReviewed,
      {
        label: R.string("chat_gift"),
        icon: R.imagePath("gift.svg"),
        act() {
          bar.close();
          getManager("gift").showPrivateGiftPanel({ uid: targetId });
        },
      },
    ],
    [!isHouse, panel("extend", R.string("chat_more"), R.imagePath("more.svg"), R.imagePath("more_close.svg"))],
  ];
  return tools.filter(([offered]) => offered).map(([, tool]) => tool);
}
