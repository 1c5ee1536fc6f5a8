import { makeAutoObservable } from "mobx";
import type { ApplicantInfo, Application, SkillCategory } from "../certificateApi";
import { R } from "../R";

const blank: Application = { cover: "", audio: "", duration: 0, gameId: "", description: "", sign: "", level: 0 };

/** The content of an application to offer a skill. */
export class ApplicationForm {
  values: Application;
  /** A new recording, which replaces the stored voice. */
  recording: Blob | undefined = undefined;
  /** The values as they were last sent. */
  readonly #before: string | undefined;

  /** `noCover`: the applicant's picture serves as the cover. */
  constructor(
    readonly item: SkillCategory,
    readonly noCover: boolean,
    public applicant: ApplicantInfo["user"],
    stored?: Application,
  ) {
    this.values = { ...blank, ...stored };
    this.#before = stored && JSON.stringify(this.values);
    this.know(applicant); // with `noCover`, the current picture replaces the stored cover, which may have been rejected
    makeAutoObservable(this, { item: false, noCover: false }, { autoBind: true });
  }

  know(applicant: ApplicantInfo["user"]) {
    this.applicant = applicant;
    if (this.noCover && applicant.icon) this.values.cover = applicant.icon;
  }

  change(values: Partial<Application>) {
    Object.assign(this.values, values);
  }

  /** Adds a new recording. The stored voice is kept until the application is sent. */
  record(recording: Blob, duration: number) {
    this.recording = recording;
    this.values.duration = duration;
  }

  removeVoice() {
    this.recording = undefined;
    this.change({ audio: "", duration: 0 });
  }

  get hasVoice() {
    return !!this.recording || this.values.audio !== "";
  }

  get levelTitle() {
    return this.item.levels.findLast(({ id }) => id === this.values.level)?.label;
  }

  /** The names of the missing fields, in the order of the page. */
  get missing(): string[] {
    const { cover, description, level, gameId } = this.values;
    const { needsVoice, needsGameId, levels } = this.item;
    const lacks = [
      ["game_id", needsGameId && !gameId],
      ["level", levels.length > 0 && level <= 0],
      ["upload_skill_cover", !cover],
      ["record_skill_voice", needsVoice && !this.hasVoice],
      ["receive_order_intro", !description.trim()],
    ] as const;
    return lacks.flatMap(([name, isMissing]) => (isMissing ? R.string(name) : []));
  }

  get isUnchanged() {
    return !this.recording && JSON.stringify(this.values) === this.#before;
  }
}
