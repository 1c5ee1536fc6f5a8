import { makeAutoObservable, observable } from "mobx";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";

interface Work<Settings> {
  load(signal: AbortSignal): Promise<Settings>;
  /** Returns why these settings cannot be saved. */
  refuse?(settings: Settings): string | undefined;
  save(settings: Settings): Promise<unknown>;
  /** The question when the user leaves with unsaved changes. */
  question: string;
  success(settings: Settings): string;
}

/** Settings that are saved together. Fields that the user has not changed stay as others saved them. */
export class SettingsDraft<Settings extends object> {
  readonly saved: Query<Settings>;
  readonly submit: AsyncAction<[]>;
  readonly #changes = observable.map<keyof Settings, unknown>([], { deep: false });

  constructor(entry: Pick<Entry, "life" | "close" | "mayLeave">, { load, refuse, save, question, success }: Work<Settings>) {
    this.saved = new Query(entry.life, load);
    this.submit = new AsyncAction(async () => {
      const { value } = this;
      if (!value) return;
      const reason = this.isChanged ? refuse?.(value) : R.string("no modify");
      if (reason) return Toast.show(reason);
      const newest = { ...(await load(entry.life)), ...this.#changed };
      await save(newest);
      if (entry.life.aborted) return;
      Toast.show(success(newest));
      entry.close();
    });
    makeAutoObservable(this, { saved: false, submit: false }, { autoBind: true });
    entry.mayLeave = async () => {
      if (!this.isChanged) return true;
      const wantsSave = await ConfirmDialog.show({ title: question });
      if (wantsSave) this.submit.run();
      return wantsSave === false;
    };
  }

  /** The settings with the user's changes; undefined until they are loaded. */
  get value(): Settings | undefined {
    const { value } = this.saved;
    return value && { ...value, ...this.#changed };
  }

  get isChanged() {
    return this.#changes.size > 0;
  }

  get #changed() {
    return Object.fromEntries(this.#changes) as Partial<Settings>;
  }

  /** Changes fields. A field that is set back to its saved value no longer counts as changed. */
  set(changes: Partial<Settings>) {
    for (const [key, value] of Object.entries(changes) as [keyof Settings, unknown][]) {
      if (this.saved.value?.[key] === value) this.#changes.delete(key);
      else this.#changes.set(key, value);
    }
  }
}
