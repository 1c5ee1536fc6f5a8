/*
 * Holds the state behind a member's card: the loaded member, and two actions that change him on
 * the service. Muting keeps the card open and writes the new end time into the loaded member,
 * while the other actions close the card when they are done. Both pass their request through
 * `member.checked` and address the member by the ids that the page was opened with.
 */
import { computedByTime } from "../../../base/words/computedByTime";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { loadMember, type Member, type MemberKey, muteMember } from "../memberApi";
import { R } from "../R";
import type { MemberAction } from "./communityMemberActions";

/**
 * The labels are looked up at each call, not once when the module loads. A month counts as 30
 * days: 30 * 24 * 60 = 43,200 minutes.
 */
const durations = (): { label: string; minutes: number }[] => [
  { label: R.string("2 hours"), minutes: 120 },
  { label: R.string("12 hours"), minutes: 720 },
  { label: R.string("1 day"), minutes: 1440 },
  { label: R.string("7 days"), minutes: 10_080 },
  { label: R.string("1 month"), minutes: 43_200 },
];

/** A member's card, and what a manager can do with him. */
export class MemberModel {
  readonly place: MemberKey;
  readonly member: Query<Member>;
  readonly mute: AsyncAction<[]>;
  /** Runs an action on the member, then closes the card. */
  readonly act: AsyncAction<[act: MemberAction]>;

  constructor(entry: Entry<MemberKey>) {
    const { args, life, close } = entry;
    this.place = args;
    this.member = new Query(life, (signal) => loadMember(args, signal));
    keepFresh(entry, this.member.reload);
    this.mute = new AsyncAction(async () => {
      const member = this.member.value;
      if (!member) return;
      const isMuted = isMutedNow(member);
      const choices = isMuted ? [{ label: R.string("lifting the prohibition"), minutes: 0 }] : durations();
      const title = R.string(isMuted ? "operation_select" : "prohibitory duration");
      const chosen = await RadioBottomSheet.show(choices, { title });
      // Test the chosen object and not its minutes, because the choice that lifts a mute has 0
      // minutes.
      if (!chosen) return;
      const mutedUntil = await this.member.checked(muteMember(args, chosen.minutes));
      this.member.change((value) => ({ ...value, mutedUntil }));
    });
    this.act = new AsyncAction(async ({ question, run }) => {
      if (question && !(await ConfirmDialog.show({ title: R.string("tips"), text: question }))) return;
      await this.member.checked(run(args));
      // Reached only if the awaited request succeeds. If it rejects, the card stays open.
      close();
    });
  }
}

/** Whether the member is muted now. Changes by itself when the mute ends. */
export const isMutedNow = ({ mutedUntil }: Member) => computedByTime((now) => mutedUntil > now);
