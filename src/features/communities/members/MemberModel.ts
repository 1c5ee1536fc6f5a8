import { aging } from "../../../base/words/aging";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { Attempt } from "../../../kit/loading/Attempt";
import { keepTrue } from "../../../kit/loading/keepTrue";
import { Loaded } from "../../../kit/loading/Loaded";
import type { Entry } from "../../../toolkit/PageStack";
import { loadMember, type Member, muteMember, type Place } from "../memberApi";
import { R } from "../R";
import type { Act } from "./actsFor";

const durations = (): { label: string; minutes: number }[] => [
  { label: R.string("2 hours"), minutes: 120 },
  { label: R.string("12 hours"), minutes: 720 },
  { label: R.string("1 day"), minutes: 1440 },
  { label: R.string("7 days"), minutes: 10_080 },
  { label: R.string("1 month"), minutes: 43_200 },
];

/** One member, and what a manager does with him. */
export class MemberModel {
  readonly place: Place;
  readonly member: Loaded<Member>;
  readonly mute: Attempt<[]>;
  /** Closes the card: its list is loaded anew. */
  readonly act: Attempt<[act: Act]>;

  constructor(entry: Entry<Place>) {
    const { args, life, close } = entry;
    this.place = args;
    this.member = new Loaded(life, (signal) => loadMember(args, signal));
    keepTrue(entry, this.member.reload);
    this.mute = new Attempt(async () => {
      const member = this.member.value;
      if (!member) return;
      const isMuted = isMutedNow(member);
      const choices = isMuted ? [{ label: R.string("lifting the prohibition"), minutes: 0 }] : durations();
      const title = R.string(isMuted ? "operation_select" : "prohibitory duration");
      const chosen = await RadioBottomSheet.show(choices, { title });
      if (!chosen) return;
      const mutedUntil = await this.member.checked(muteMember(args, chosen.minutes));
      this.member.change((value) => ({ ...value, mutedUntil }));
    });
    this.act = new Attempt(async ({ question, run }) => {
      if (question && !(await ConfirmDialog.show({ title: R.string("tips"), text: question }))) return;
      await this.member.checked(run(args));
      close();
    });
  }
}

/** A mute ends by itself. */
export const isMutedNow = ({ mutedUntil }: Member) => aging((now) => mutedUntil > now);
