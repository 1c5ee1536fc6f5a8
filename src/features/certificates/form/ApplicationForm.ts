import { makeAutoObservable } from "mobx";
import type { ApplicantInfo, Application, SkillCategory } from "../certificateApi";
import { R } from "../R";

const blank: Application = { cover: "", audio: "", duration: 0, gameId: "", description: "", sign: "", level: 0 };

/** What somebody says of a skill that he wants to offer. */
export class ApplicationForm {
  values: Application;
  /** In place of the voice that is stored. */
  recording: Blob | undefined = undefined;
  /** As it was sent before. */
  readonly #before: string | undefined;

  /** `noCover`: the applicant's face serves as one. */
  constructor(
    readonly item: SkillCategory,
    readonly noCover: boolean,
    public applicant: ApplicantInfo["user"],
    stored?: Application,
  ) {
    this.values = { ...blank, ...stored };
    this.#before = stored && JSON.stringify(this.values);
    this.know(applicant); // who was turned down for his face, and has another one by now, may ask again
    makeAutoObservable(this, { item: false, noCover: false }, { autoBind: true });
  }

  know(applicant: ApplicantInfo["user"]) {
    this.applicant = applicant;
    if (this.noCover && applicant.icon) this.values.cover = applicant.icon;
  }

  change(values: Partial<Application>) {
    Object.assign(this.values, values);
  }

  /** The stored voice is kept until the new one is sent. */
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

  /** What still has to be told, in the words and the order of the page. */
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
