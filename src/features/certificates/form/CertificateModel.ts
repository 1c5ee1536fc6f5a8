/*
 * Drives the application page from loading to sending. Loading settles whether the staff still
 * reviews the application; if so there is no form, otherwise a form is built from the stored
 * application and overlaid with the draft. The dialogs, the recorder and the cover upload then
 * write into that form, and submitting checks it, sends it and closes the page. Everything hangs
 * on the page's life signal: when it aborts, playback stops and the draft is removed.
 */
import { getManager } from "../../../base/managers";
import { storageUrl } from "../../../base/media/imageUrl";
import { takeAudioFocus } from "../../../base/media/takeAudioFocus";
import { fetchBlob } from "../../../device/fetchBlob";
import { toDataUrl } from "../../../device/im/media";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { showMenu } from "../../../kit/dialogs/showMenu";
import { Toast } from "../../../kit/dialogs/Toast";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { ImageUploadModel } from "../../../kit/upload/ImageUploadModel";
import { recordVoice } from "../../../kit/voice/recordVoice";
import { playVoice } from "../../../link/im/playVoice";
import { Rongcloud } from "../../../link/im/Rongcloud";
import type { Entry } from "../../../toolkit/PageStack";
import { type ApplicantInfo, loadApplicantInfo, loadApplication, loadVerifyState, sendApplication } from "../certificateApi";
import { R } from "../R";
import type { CertificateArgs } from "../register";
import { ApplicationForm } from "./ApplicationForm";
import { keepDraft } from "./keepDraft";

/**
 * Stops playback and ignores a failure. It is called where nobody awaits the result, such as in
 * the abort listener, so a rejection would otherwise go unhandled.
 */
const hush = () => void Rongcloud.stopPlayVoice().catch(() => {});

/** Whether the staff reviews an application. -1: there is none. Lower values are states that this version does not know. */
const isInReview = (verifyState: number) => verifyState === 0 || verifyState < -1;

/**
 * The result of one load. Form and example travel together, so the page does not show one without
 * the other.
 */
interface Shown {
  /** Undefined while the staff reviews the application. */
  form: ApplicationForm | undefined;
  demo: ApplicantInfo["demo"];
}

/**
 * The actions reach the form through `this.form?.`, as it may be absent when an awaited dialog or
 * upload returns.
 */
export class CertificateModel {
  readonly loaded: Query<Shown>;
  readonly cover: ImageUploadModel;
  /**
   * One button serves both cases. The choice is made at the tap: without a voice it records at
   * once, with a new or a stored one it opens the menu.
   */
  readonly voice = new AsyncAction(() => (this.form?.hasVoice ? this.#changeVoice() : this.#record()));
  readonly submit = new AsyncAction(() => this.#submit());
  /**
   * Fetches the applicant again after the picture screen, since the new picture is known to the
   * server and not to this form. `know` then also replaces the cover if the skill uses the profile
   * picture.
   */
  readonly modify = new AsyncAction(async () => {
    await getManager("personaldata").openImageModifyScreen();
    const { user } = await loadApplicantInfo(this.entry.args.item, this.entry.life);
    this.form?.know(user);
  });

  constructor(readonly entry: Entry<CertificateArgs>) {
    const { life } = entry;
    this.loaded = new Query(life, (signal) => this.#load(signal));
    // reloads only while the review is shown: a form that is being filled in stays as it is
    keepFresh(entry, () => this.loaded.value && !this.form && this.loaded.reload());
    // An upload ends with the name of the stored image, and that name is what the application
    // sends as its cover.
    const onComplete = ({ name }: { name: string }) => {
      this.form?.change({ cover: name });
      return true;
    };
    this.cover = new ImageUploadModel({ onComplete }, life);
    life.addEventListener("abort", hush, { once: true });
  }

  /**
   * Undefined before the first load has finished as well as during the review; `loaded.value`
   * tells the two apart.
   */
  get form() {
    return this.loaded.value?.form;
  }

  /** Loads the earlier application and the applicant together. The form is shown once both are there. */
  async #load(signal: AbortSignal): Promise<Shown> {
    const { item, noCover } = this.entry.args;
    const { verifyState: known } = this.entry.args;
    // A state that may have changed since the list was loaded is asked for again. With 0 in the
    // arguments and 2 from the server, the review is over and the form opens with the stored
    // application. A known -1, 1 or 2 is used as it is.
    const verifyState = isInReview(known) ? await loadVerifyState(item.cid, signal) : known;
    // Only a state above 0 has an application to load into the form. With -1 the first entry is
    // undefined and the form starts blank. If either request fails, the whole load fails.
    const [stored, faces] = await Promise.all([
      verifyState > 0 ? loadApplication(item.cid, signal) : undefined,
      loadApplicantInfo(item, signal),
    ]);
    // Tests the fresh state, not the one from the arguments, so a review that has ended leads on
    // to the form.
    if (isInReview(verifyState)) return { demo: faces.demo, form: undefined };
    const form = new ApplicationForm(item, noCover, faces.user, stored);
    // Must follow the constructor: the draft overrides the stored values, but the form has already
    // noted those for `isUnchanged`. A restored draft that differs from them therefore counts as a
    // change and can be sent.
    keepDraft(form, this.entry.life);
    return { demo: faces.demo, form };
  }

  enterGameId = async () => {
    const value = this.form?.values.gameId ?? "";
    const gameId = await openFormScreen({ title: R.string("please_input_game_id"), value, allowEmpty: false });
    // Undefined leaves the earlier id in place.
    if (gameId !== undefined) this.form?.change({ gameId });
  };

  chooseLevel = async () => {
    const chosen = await RadioBottomSheet.show(this.entry.args.item.levels, { title: R.string("choose_level") });
    if (chosen) this.form?.change({ level: chosen.id });
  };

  async #record() {
    const clip = await recordVoice();
    // Without a clip nothing is changed, so an earlier voice survives a recording that was given
    // up.
    if (clip) this.form?.record(clip.file, clip.seconds);
  }

  async #changeVoice() {
    // The labels are matched by position: again, remove, play. The order in the resource must stay
    // the same, or a label would run another action.
    const [again = "", remove = "", play = ""] = R.array("audio_again_items");
    const items = [
      { label: again, run: () => this.#record() },
      { label: remove, run: async () => this.#removeVoice() },
      { label: play, run: () => this.#play() },
    ];
    await showMenu(items, { title: R.string("operate_options") });
  }

  #removeVoice() {
    // Playback is stopped first, as the voice being removed may be the one that is playing.
    hush();
    this.form?.removeVoice();
  }

  async #play() {
    // A new recording wins over the stored voice, whose path stays in `values.audio` until the
    // application is sent.
    const { recording, values } = this.form ?? {};
    if (!recording && !values?.audio) return Toast.show(R.string("notice_not_found_audio_file"));
    takeAudioFocus(hush);
    const url = storageUrl(values?.audio ?? "");
    try {
      // played from its URL if CORS does not let the page read the file
      await playVoice(recording ?? (await fetchBlob(url, {}).catch(() => url)));
    } catch (error) {
      // The error thrown next carries only a text for the user, so the cause is logged here.
      console.warn(error);
      throw new Error(R.string("voice_fails"));
    }
  }

  #read = (recording: Blob) =>
    toDataUrl(recording).catch((error) => {
      console.warn(error);
      throw new Error(R.string("notice_not_found_audio_file"));
    });

  async #submit() {
    const { form, entry } = this;
    // Ends quietly during the review, or if the page has already ended.
    if (!form || entry.ended) return;
    if (form.missing.length) return Toast.show(R.string("incomplete", form.missing.join("、")));
    if (form.isUnchanged) return Toast.show(R.string("unchanged"));
    // A data URL has its content after the comma: "data:audio/mp4;base64,AAAA" gives "AAAA".
    // Without a new recording the list is empty and the default "" is sent, beside the stored path
    // in `audio`.
    const [, audioBase64 = ""] = form.recording ? (await this.#read(form.recording)).split(",") : [];
    await sendApplication(form.item.cid, { ...form.values, audioBase64 });
    Toast.show(R.string("submitted"));
    // Reached only after a successful send. If sending throws, the page stays open with everything
    // that was filled in.
    entry.close();
  }
}
