/*
 * Runs the page of one family or group and offers the one action that fits the user's standing.
 * The standing is turned into a step with its texts and its request; the model then checks the
 * login, asks for confirmation and runs the request. Afterwards the page closes, or shows a toast
 * and loads the family again. Members of a group that is not a family are led on to its chat.
 */
import { when } from "mobx";
import { getManager } from "../../../base/managers";
import { System } from "../../../base/phone/System";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { ensureLogin } from "../../../kit/login/ensureLogin";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { GroupNotifications } from "../GroupNotifications";
import { R } from "../R";
import { dissolveFamily, type Family, loadFamily, quitFamily, sendFamilyRequest, withdrawFamilyRequest } from "./familyApi";

/**
 * An action as plain data. Building one sends nothing: run is called only after the user has
 * confirmed the question.
 */
interface Step {
  label: string;
  question: string;
  run(groupId: number): Promise<unknown>;
  /** The toast after the action. If missing, the page closes instead, because there is nothing left to see. */
  done?: string;
  isDestructive?: boolean;
}

/** What the button at the bottom offers, by the user's membership. */
export function membershipActionFor({
  id,
  standing,
  isFounder,
}: Pick<Family, "id" | "standing" | "isFounder">): Step | undefined {
  // A founder can only dissolve the family, and other members can only quit. Neither step has a
  // done text, so the page closes afterwards.
  if (standing === "normal") {
    return isFounder
      ? {
          label: R.string("disband_the_fleet"),
          question: R.string("are_you_sure_to_dissolve_fleet"),
          run: dissolveFamily,
          isDestructive: true,
        }
      : { label: R.string("quit_fleet"), question: R.string("exit_fleet"), run: quitFamily, isDestructive: true };
  }
  // While a request is pending, the only offer is to withdraw it. Its done text keeps the page
  // open, and the refresh then brings the new standing and with it the next offer.
  if (standing === "verify") {
    return {
      label: R.string("fleet_withdraw"),
      question: R.string("fleet_cancel"),
      run: withdrawFamilyRequest,
      done: R.string("fleet_cancel_success"),
      isDestructive: true,
    };
  }
  // Without a standing, or with a blocked one, there is no button. Any value not handled up to
  // here leads to the offer to apply.
  if (!standing || standing === "black") return undefined;
  const isFamily = System.isFamily(id); // a search also finds groups
  return {
    label: R.string("fleet_apply"),
    question: R.string(isFamily ? "are_you_sure_to_join_fleet" : "are_you_sure_to_join_group"),
    run: sendFamilyRequest,
    done: R.string(isFamily ? "fleet_aleary_submit" : "operation_success"),
  };
}

export class FamilyModel {
  readonly groupId: number;
  readonly family: Query<Family>;
  readonly notices: GroupNotifications;
  readonly step: AsyncAction<[]>;

  constructor(entry: Entry<{ groupId: number }>) {
    const { args, life, close } = entry;
    const { groupId } = args;
    this.groupId = groupId;
    this.family = new Query(life, (signal) => loadFamily(groupId, signal));
    keepFresh(entry, this.family.reload);
    this.notices = new GroupNotifications(groupId);
    this.step = new AsyncAction(async () => {
      // Worked out at the tap from the family as last loaded, so a tap before the first load does
      // nothing.
      const step = this.family.value && membershipActionFor(this.family.value);
      if (!step || !ensureLogin()) return;
      if (!(await ConfirmDialog.show({ title: R.string("tips"), text: step.question }))) return;
      await this.family.checked(step.run(groupId));
      if (!step.done) return close();
      Toast.show(step.done);
      await this.family.refresh();
    });
    // Families are left out, so their members stay on this page.
    const isInGroup = () => !System.isFamily(groupId) && this.family.value?.standing === "normal";
    const goIn = () => {
      close();
      getManager("chat").openUserChatScreen({ type: "group", targetId: groupId, title: this.family.value?.name ?? "" });
    };
    // Waits until this page is on top, so that neither the closing nor the chat disturbs a page
    // above it. It runs at most once, and no longer after the page's life has ended.
    when(() => entry.stack.top === entry && isInGroup(), goIn, { signal: life }); // leads members of a group to its chat
  }

  // offered to every member, because only the service knows who may do this
  manage = () => stack.push("/fleetmanage", { groupId: this.groupId });
  showRequests = () => stack.push("/fleetvalid", { groupId: this.groupId });
  addMembers = () => stack.push("/fleetadd", { groupId: this.groupId, uid: 0 });

  showMembers = () => {
    const { groupId, family } = this;
    // Passes on the family if it has loaded. Otherwise this is undefined, and spreading it below
    // adds no key at all.
    const known = family.value && { family: family.value };
    if (ensureLogin()) stack.push("/fleetuserlist", { groupId, type: "normal", ...known });
  };
}
