import { makeAutoObservable, observableRef, runInAction } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { showMenu } from "../../../kit/dialogs/showMenu";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { ensureLogin } from "../../../kit/login/ensureLogin";
import { isPageVisible } from "../../../kit/page/isPageVisible";
import { blockMenuItem } from "../../../kit/people/blockMenuItem";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import type { SkillRef } from "../register";
import { loadRatings, loadSkill, type Photo, type Ratings, type Skill } from "../skillApi";
import { VoiceIntroAutoplay } from "../voice/VoiceIntroAutoplay";

/** The chosen order option, with its ratings and the `cid` to order. */
interface Choice {
  id: Serial;
  cid: number;
  ratings: Query<Ratings>;
  /** Whether the user has tapped the option. Until then a failure to load its ratings fails the whole page. */
  isTapped: boolean;
}

export class SkillModel {
  readonly skill: Query<Skill>;
  choice: Choice | undefined = undefined;
  voice: VoiceIntroAutoplay | undefined = undefined;
  readonly menu = new AsyncAction(async () => {
    if (ensureLogin()) await this.#openMenu();
  });
  readonly share = new AsyncAction(async () => {
    const { uid, pid } = this.entry.args;
    if (ensureLogin()) await getManager("settings").share(uid, { cid: this.skill.value?.pid ?? pid });
  });

  constructor(readonly entry: Entry<SkillRef>) {
    const { args, life } = entry;
    this.skill = new Query(life, async (signal) => {
      const skill = await loadSkill(args, signal);
      if (!signal.aborted) runInAction(() => this.#show(skill));
      return skill;
    });
    makeAutoObservable(
      this,
      { entry: false, skill: false, menu: false, share: false, choice: observableRef, voice: observableRef },
      { autoBind: true },
    );
    keepFresh(entry, this.skill.reload);
    // orders change the counts and the ratings
    eventCenter.addListener("Order.Change", () => isPageVisible(entry) && this.skill.refresh(), life);
  }

  /** Why the page cannot be shown. */
  get failure(): string | undefined {
    const { answer } = this.skill;
    if (answer.is === "failed") return answer.text;
    const first = this.choice?.isTapped ? undefined : this.choice?.ratings.answer;
    return first?.is === "failed" ? first.text : undefined;
  }

  /** Shows a loaded skill. The chosen option is kept while it is offered. */
  #show({ id, cid, ways, voice }: Skill) {
    const way = ways.find((way) => way.id === this.choice?.id);
    if (way && this.choice) this.choice.ratings.reload();
    else this.#choose({ id, cid }, false);
    if (voice.audioUrl === (this.voice?.introduction.url ?? "")) return;
    this.voice?.pause();
    this.voice = voice.audioUrl ? new VoiceIntroAutoplay(voice.audioUrl, voice.duration, this.entry, this.entry.life) : undefined;
  }

  #choose({ id, cid }: Pick<Choice, "id" | "cid">, isTapped: boolean) {
    const ratings = new Query(this.entry.life, (signal) => loadRatings(id, signal));
    this.choice = { id, cid, ratings, isTapped };
  }

  /**
   * Chooses an order option. A second tap loads its ratings again if they failed. The option's own `cid` is
   * ordered, which may differ from the page's.
   */
  choose(way: Pick<Choice, "id" | "cid">) {
    const { choice } = this;
    if (choice?.id !== way.id || choice.ratings.answer.is === "failed") this.#choose(way, true);
    else this.choice = { ...choice, cid: way.cid };
  }

  /** Opens the photos, each one once, even if the service lists it twice. */
  view({ large }: Photo) {
    const photos = [...new Map(this.skill.value?.photos.map((photo) => [photo.large, photo])).values()];
    const source = photos.map(({ large: path, isVideo }) => ({ type: isVideo ? ("video" as const) : ("image" as const), path }));
    stack.push("/imageView", { source, index: photos.findIndex((photo) => photo.large === large) });
  }

  openRoom() {
    const { rid } = this.skill.value ?? {};
    if (rid && ensureLogin()) getManager("room").openChatRoomScreenShow(rid);
  }

  chat() {
    const { value: skill } = this.skill;
    if (!ensureLogin() || !skill) return;
    const { cid = 0 } = this.choice ?? {};
    const price = skill.ways.find((way) => way.cid === cid)?.price ?? 0;
    const seen = { cid, name: skill.title, icon: skill.picture, price };
    getManager("chat").openUserChatScreen({ type: "private", targetId: this.entry.args.uid, title: skill.name, skill: seen });
  }

  invite() {
    const { uid } = this.entry.args;
    if (ensureLogin() && this.choice) getManager("order").openOrderScreen({ uid, cid: this.choice.cid });
  }

  async #openMenu() {
    const { uid } = this.entry.args;
    const items = [
      { label: R.string("report"), run: () => getManager("personaldata").openReportScreen(uid) },
      await blockMenuItem(uid),
    ];
    await showMenu(items, { title: `${R.string("operating_options")}(${uid})` });
  }
}
