/*
 * Holds the state and the actions of one profile page. The constructor starts from a cached
 * profile or a sketch, wraps the loading in a Query, and hands that query's value on to the
 * slideshow and the videos. Follow state, remark name and presence aren't kept here but read from
 * shared stores by uid. Actions that need an account call `ensureLogin` first and do nothing if it
 * returns false.
 */
import { makeAutoObservable } from "mobx";
import { getManager } from "../../../base/managers";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { Util } from "../../../base/phone/Util";
import { reportStatistics } from "../../../base/reports/reports";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { ensureLogin } from "../../../kit/login/ensureLogin";
import { CachedNames } from "../../../link/CachedNames";
import { Im } from "../../../link/im/Im";
import { userStates } from "../../../link/States";
import { loadUserStates } from "../../../link/statesApi";
import { userRelations } from "../../../link/userRelations";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import type { Entry } from "../../../toolkit/PageStack";
import { loadProfile, type Profile, readProfile } from "../profileApi";
import { profileCache } from "../profileCache";
import { R } from "../R";
import { PhotoSlideshow } from "./PhotoSlideshow";
import { showProfileMenu } from "./showProfileMenu";
import { VideosModel } from "./VideosModel";

/** A first version of the profile, from the name and picture that a chat or a list has cached. */
function sketchOf(uid: number): Profile | undefined {
  // A missing cache entry or an empty name gives undefined, so the page then starts without a
  // value instead of with a nameless profile.
  const { name, portraitUri: icon } = CachedNames.instance.find(uid, "private") ?? {};
  return name ? readProfile({ name, icon } as never) : undefined;
}

export class ProfilePageModel {
  readonly uid: number;
  readonly profile: Query<Profile>;
  readonly photos: PhotoSlideshow;
  /**
   * Built from `profile`, so the constructor must assign that first.
   */
  readonly videos: VideosModel;
  /** Follows or unfollows. */
  readonly follow = new AsyncAction(() => this.turn(!this.isFollowed));
  /**
   * The arrow functions in these fields read `this` only when they run, which is after the
   * constructor has set `uid`.
   */
  readonly mark = new AsyncAction(() => this.#mark());
  /** Invites the person to a game for two. */
  readonly challenge = new AsyncAction((gameId: string) => this.#challenge(gameId));
  readonly menu = new AsyncAction(async () => {
    if (ensureLogin()) await showProfileMenu(this);
  });
  /**
   * Kept in the model and not in the component, so the choice lasts as long as the model does.
   */
  showsAllSkills = false;

  constructor(entry: Entry<{ uid: number; rid: number }>) {
    const { args, life } = entry;
    const { uid, rid } = args;
    this.uid = uid;
    // Read before the query is made, because both its first value and its last argument depend on
    // whether a profile was cached.
    const last = profileCache.get(uid);
    const load = async (signal: AbortSignal) => {
      const profile = await loadProfile(uid, rid, signal);
      if (this.isFollowed) loadUserStates([uid], signal).catch(() => {}); // the page works without the person's state
      return profile;
    };
    // A cached profile goes before a sketch. The last argument is false only if there was a cached
    // profile; a sketch counts as having none.
    this.profile = new Query(life, load, last ?? sketchOf(uid), !last);
    keepFresh(entry, this.profile.reload);
    // Photos change only while the app is active and this entry is the stack's current page, so a
    // page underneath another one stands still.
    const isSeen = () => Util.isAppActive && entry.stack.page === entry;
    // These must be the same addresses, with the same suffix, that the page displays, since the
    // slideshow asks the image cache about them. A person without photos gives an empty list, and
    // the slideshow then doesn't begin.
    const photos = () => (this.profile.value?.photos ?? []).map((photo) => trustedImageUrl(photo, "!cover750"));
    this.photos = new PhotoSlideshow(photos, isSeen, life);
    this.videos = new VideosModel(this.profile, uid === Session.uid);
    // The fields set to false are left as they are. Binding lets views pass methods such as
    // `chat`, `openRoom` and `toggleSkills` as bare callbacks.
    makeAutoObservable(
      this,
      { uid: false, profile: false, photos: false, videos: false, follow: false, mark: false, challenge: false, menu: false },
      { autoBind: true },
    );
    reportStatistics("image.into");
  }

  get isSelf() {
    return this.uid === Session.uid;
  }
  /** Undefined until it is known. */
  get isFollowed() {
    return userRelations.isFollowed(this.uid);
  }

  /** The room in which the user can join a person whom he follows; 0 if there is none. */
  get sharedRoom() {
    // Unknown or absent follow state, missing presence and room 0 all end as 0, so callers need
    // only test for more than 0.
    return (this.isFollowed && userStates.of(this.uid)?.room) || 0;
  }

  toggleSkills() {
    this.showsAllSkills = !this.showsAllSkills;
  }

  openRoom(rid: number) {
    if (ensureLogin()) getManager("room").openChatRoomScreenShow(rid);
  }

  chat() {
    const title = this.profile.value?.name ?? "";
    if (ensureLogin()) getManager("chat").openUserChatScreen({ type: "private", targetId: this.uid, title });
  }

  modify() {
    getManager("personaldata").openImageModifyScreen();
  }

  async turn(follows: boolean) {
    if (!ensureLogin()) return;
    // The chosen function is called without its object, so both have to work without `this`.
    const turn = follows ? userRelations.follow : userRelations.unfollow;
    await turn(this.uid).finally(() => this.profile.refresh()); // shows the outcome if the response got lost
  }

  async #challenge(gameId: string) {
    if (!ensureLogin()) return;
    // Undefined means that the invitation was accepted for sending. Otherwise the chat still
    // opens, and the refusal is shown over it, or a general text if the refusal is empty.
    const refusal = await abortIfLeft(Im.sendGameMessage(`${this.uid}`, gameId));
    this.chat();
    if (refusal !== undefined) Toast.show(refusal || R.string("invite_failed"));
  }

  async #mark() {
    const value = userRelations.markOf(this.uid) ?? "";
    // The form calls this with the typed name. If `mark` fails, the success message is skipped and
    // the error goes on to the form.
    const save = async (name: string) => {
      await userRelations.mark(this.uid, name.trim());
      Toast.show(R.string("remark_name_set_success"));
    };
    await openFormScreen({ title: R.string("please_input_remark_name"), value, allowEmpty: true, save });
  }
}
