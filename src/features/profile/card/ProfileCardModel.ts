import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { getManager } from "../../../base/managers";
import { reportStatistics } from "../../../base/reports/reports";
import { Session } from "../../../base/session/Session";
import type { MenuItem } from "../../../kit/dialogs/showMenu";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { ensureLogin } from "../../../kit/login/ensureLogin";
import { userRelations } from "../../../link/userRelations";
import type { Entry } from "../../../toolkit/PageStack";
import { ChatRoomData, displayKickOut } from "../../room/session";
import { loadProfile, type Profile, readProfile } from "../profileApi";
import { profileCache } from "../profileCache";
import { R } from "../R";
import type { ProfileCardArgs } from "../register";

interface Action extends MenuItem {
  /** Makes the button look disabled, because its action is already done or not possible now. */
  isFaint?: boolean;
  /** Reserves the button's place until its state is known. */
  isOpen?: boolean;
}

/** A person's card over the room that the user is in. */
export class ProfileCardModel {
  readonly uid: number;
  readonly rid: number;
  readonly profile: Query<Profile>;
  readonly follow: AsyncAction<[]>;
  /** The record in the room's game. Unset until loaded, because a cached profile may have another game's. */
  record: Profile["record"] | undefined = undefined;
  readonly #entry: Entry<ProfileCardArgs>;

  constructor(entry: Entry<ProfileCardArgs>) {
    this.#entry = entry;
    this.uid = entry.args.uid;
    this.rid = entry.args.rid;
    const last = profileCache.get(this.uid);
    const load = async (signal: AbortSignal) => {
      const profile = await loadProfile(this.uid, this.rid, signal);
      runInAction(() => (this.record = profile.record));
      return profile;
    };
    this.profile = new Query(entry.life, load, last ?? this.#sketch(), !last);
    this.follow = new AsyncAction(async () => {
      if (!ensureLogin()) return;
      await userRelations.follow(this.uid).finally(() => this.profile.reload()); // shows the outcome if the response got lost
    });
    const own = { uid: false, rid: false, profile: false, follow: false } as const;
    makeAutoObservable(this, { ...own, record: observableRef }, { autoBind: true });
    reportStatistics("image.into");
  }

  /** The name and picture of the person's seat, until the profile is loaded. */
  #sketch() {
    const seat = this.room?.positions.find(({ uid }) => uid === this.uid);
    return seat && readProfile({ name: seat.name, icon: seat.icon } as never);
  }

  /** The room below the card. Undefined after the user has left it. */
  get room() {
    const room = ChatRoomData.instance;
    return room?.rid === this.rid ? room : undefined;
  }

  get isSelf() {
    return this.uid === Session.uid;
  }

  /** Whether a script game is played, which must not reveal its players. */
  get isScript() {
    return this.room?.played?.name === "juben";
  }

  get mayKickOut() {
    const { purview } = this.room ?? {};
    return !this.isSelf && (purview === "createor" || purview === "superadmin");
  }

  kickOut() {
    return displayKickOut(this.rid, this.uid, -1);
  }

  openPage() {
    this.#entry.close();
    getManager("personaldata").openImageScreen(this.uid, { rid: this.rid });
  }

  openSkill(cid: number) {
    this.#entry.close();
    getManager("personaldata").openSkillScreen({ uid: this.uid, pid: cid, fromUid: Session.uid, id: "" });
  }

  /** The buttons at the bottom. */
  get actions(): Action[] {
    if (this.isSelf) return [];
    const isFollowed = userRelations.isFollowed(this.uid);
    const { isOffline = false } = this.#entry.args;
    return [
      isFollowed
        ? { label: R.string("attentioned"), isFaint: true, run: () => {} }
        : { label: R.string("attention"), isOpen: isFollowed === undefined, run: this.follow.run },
      ...(this.isScript ? [] : [{ label: R.string("chat"), run: this.#chat }]),
      { label: R.string("reward"), isFaint: isOffline, run: this.#reward },
    ];
  }

  #chat = () => {
    if (!ensureLogin()) return;
    this.#entry.close();
    const title = this.profile.value?.name ?? "";
    getManager("chat").openUserChatScreen({ type: "private", targetId: this.uid, title });
  };

  #reward = () => {
    if (this.#entry.args.isOffline) return Toast.show(R.string("user_offline"));
    this.#entry.close();
    getManager("gift").showRoomGiftPanel({ rid: this.rid, uid: this.uid });
  };
}
