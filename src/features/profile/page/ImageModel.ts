/*
 * Holds the state and actions of one person's page, fixed to a `uid`. Following, marking and
 * editing end by refreshing `profile`, so the page shows what the service has then. Whether the
 * person is followed is read from `relations` instead. Following, the menu, the chat and the room
 * go on only if `requireLogin` allows it.
 */
import { makeAutoObservable } from "mobx";
import { getManager } from "../../../base/managers";
import { reportStatistics } from "../../../base/reports";
import { Session } from "../../../base/Session";
import { Attempt } from "../../../kit/Attempt";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { Loaded } from "../../../kit/Loaded";
import { requireLogin } from "../../../kit/requireLogin";
import { Toast } from "../../../kit/Toast";
import { CachedNames } from "../../../link/CachedNames";
import { relations } from "../../../link/Relations";
import type { Entry } from "../../../toolkit/PageStack";
import { lastSeen } from "../lastSeen";
import { loadProfile, markName, type Profile } from "../profileApi";
import { R } from "../R";
import { chooseAct } from "./chooseAct";
import { PhotoShow } from "./PhotoShow";

/** Somebody's page. */
export class ImageModel {
  readonly uid: number;
  readonly profile: Loaded<Profile>;
  readonly photos: PhotoShow;
  /** Follows, or ends it. */
  readonly follow = new Attempt(() => this.#turn());
  readonly mark = new Attempt(() => this.#mark());
  readonly menu = new Attempt(async () => {
    if (requireLogin()) await chooseAct(this);
  });
  showsAllSkills = false;

  constructor({ args: { uid, rid }, life }: Entry<{ uid: number; rid: number }>) {
    this.uid = uid;
    // `profile.value` can be undefined, so the members below read it with `?.` and mostly a
    // default.
    this.profile = new Loaded(life, (signal) => loadProfile(uid, rid, signal), lastSeen.get(uid));
    // The count is passed as a function because it can change with each load; it is 0 while there
    // is no profile.
    this.photos = new PhotoShow(() => this.profile.value?.photos.length ?? 0, life);
    // `autoBind` lets methods such as `chat` be handed over as bare callbacks.
    makeAutoObservable(
      this,
      { uid: false, profile: false, photos: false, follow: false, mark: false, menu: false },
      { autoBind: true },
    );
    reportStatistics("image.into");
  }

  get isSelf() {
    return this.uid === Session.uid;
  }
  /**
   * An unknown relation counts as not followed, so `#turn` then follows.
   */
  get isFollowed() {
    return relations.isFollowed(this.uid) ?? false;
  }

  toggleSkills() {
    this.showsAllSkills = !this.showsAllSkills;
  }

  openRoom() {
    const rid = this.profile.value?.room.rid;
    // No profile and a `rid` of 0 both stop here, before a login is asked for.
    if (rid && requireLogin()) getManager("room").openChatRoomScreenShow(rid);
  }

  chat() {
    const title = this.profile.value?.name ?? "";
    if (requireLogin()) getManager("chat").openUserChatScreen({ type: "private", targetId: this.uid, title });
  }

  async modify() {
    await getManager("personaldata").openImageModifyScreen();
    // Waits for the edit screen's promise, so that changes made there are loaded.
    this.profile.refresh();
  }

  async #turn() {
    if (!requireLogin()) return;
    // The direction is decided when the action runs. If the request rejects, the refresh is
    // skipped.
    await (this.isFollowed ? relations.unfollow(this.uid) : relations.follow(this.uid));
    this.profile.refresh();
  }

  async #mark() {
    const value = this.profile.value?.mark ?? "";
    const name = await openFormScreen({ title: R.string("please_input_remark_name"), value, allowEmpty: true, maxLength: 20 });
    // Undefined means that no name was submitted. An empty one is allowed and is sent like any
    // other.
    if (name === undefined) return;
    await markName(this.uid, name);
    // The name cached for this uid may predate the new mark, so it is dropped once the mark is
    // saved.
    CachedNames.instance.remove(this.uid);
    this.profile.refresh();
    Toast.show(R.string("remark_name_set_success"));
  }
}
