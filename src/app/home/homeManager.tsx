import type { ReactNode } from "react";
import { registerManager } from "../../base/managers";
import { Query } from "../../kit/loading/Query";
import { QueryView } from "../../kit/loading/QueryView";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/banner": { args: object };
  }
}

declare module "../../base/managers" {
  /** A user in a list of people. */
  interface ListedPerson {
    name: string;
    icon: string;
    isMan: boolean;
    /** 0: unknown. */
    age: number;
    sign: string;
    /** When and where the user was last online: "在线  上海". */
    whereabouts: string;
    /** The room that the user is in, or 0, and the game played there. */
    inRoom: number;
    roomGame: string;
    /** The game that the user offers to play, or looks for. */
    skill: { pid: number; name: string; isOffered: boolean };
    /** The URL of the user's voice introduction, and its length in seconds. Without one: "" and 0. */
    audioUrl: string;
    duration: number;
  }

  interface MainManager {
    openBannerScreen(): PageResult;
    /** Fetches the code of the two widgets below. A list waits for it once, or else each row would show a spinner. */
    preparePeople(): Promise<void>;
    getSoundButton(options: { audioUrl: string; duration: number; tagWidget?: ReactNode }): ReactNode;
    getHomeListItemWidget(options: {
      item: ListedPerson;
      follow: boolean;
      /** Follows the person. If it returns a promise of false, the button offers to follow again. */
      onFollowClick?(): unknown;
      onChatClick?(): void;
      onImageClick?(): void;
      onItemClick?(): void;
    }): ReactNode;
    audioPlayStop(): void;
  }
}

registerScreen("/banner", () => import("./banner/BannerScreen"));

/** The widgets' code, loaded when the first list of people needs it. */
let people: Query<typeof import("./people/widgets")> | undefined;

function loadPeople() {
  people ??= new Query(new AbortController().signal, () => import("./people/widgets"));
  return people;
}

registerManager("main", {
  openBannerScreen: () => stack.push("/banner", {}),
  async preparePeople() {
    const people = loadPeople();
    if (!people.value) await people.reload();
    if (people.answer.is === "failed") throw new Error(people.answer.text);
  },
  getHomeListItemWidget: (options) => <QueryView of={loadPeople()}>{({ UserCard }) => <UserCard {...options} />}</QueryView>,
  getSoundButton: (options) => <QueryView of={loadPeople()}>{({ SoundButton }) => <SoundButton {...options} />}</QueryView>,
  audioPlayStop: () => void import("../../kit/voice/AudioPlay").then(({ AudioPlay }) => AudioPlay.instance.stop()),
});
