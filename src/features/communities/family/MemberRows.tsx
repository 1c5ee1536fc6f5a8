/*
 * Lists a member's settings and links for his family, taking the switch's state and nearly all
 * actions from the model and the permission to invite from the loaded family.
 */
import { observer } from "mobx-react-lite";
import { ListTile } from "../../../kit/lists/ListTile";
import { SwitchListTile } from "../../../kit/lists/SwitchListTile";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import type { FamilyModel } from "./FamilyModel";
import type { Family } from "./familyApi";

/** The rows that a member sees on his family's page. */
export const MemberRows = observer(function MemberRows({ family, model }: { family: Family; model: FamilyModel }) {
  // The functions are taken off the model and handed on bare, so they must work without their
  // object, as arrow function fields do. The same holds for notices.turn. Reading notices.isOn
  // inside this observer is what redraws the switch.
  const { groupId, notices, manage, addMembers, showRequests, showMembers } = model;
  return (
    <>
      <ListTile title={R.string("fleet_manager")} onTap={manage} />
      <SwitchListTile title={R.string("fleet_message")} value={notices.isOn} onChanged={notices.turn} />
      <ListTile title={R.string("fleet_add_member")} onTap={addMembers} />
      {family.allow_invite && <ListTile title={R.string("fleet_invite")} onTap={() => stack.push("/fleetinvite", { groupId })} />}
      <ListTile title={R.string("new_applications")} onTap={showRequests} />
      <ListTile title={R.string("member_list")} onTap={showMembers} />
    </>
  );
});
