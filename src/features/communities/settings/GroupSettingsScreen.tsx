/*
 * Edits the settings of a group as a draft, in the same way as the family's settings but without a
 * picture. `open` ties loading and saving to the group id, `SettingsPage` supplies the group to
 * `Form`, and the rows and switches there write their changes with `draft.set`. They are saved
 * together on submit.
 */
import { observer } from "mobx-react-lite";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { ListSectionWrapper } from "../../../kit/lists/ListSectionWrapper";
import { ListTile } from "../../../kit/lists/ListTile";
import { SwitchListTile } from "../../../kit/lists/SwitchListTile";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { type Group, loadGroup, saveGroup } from "../group/groupApi";
import { R } from "../R";
import { SettingsDraft } from "./SettingsDraft";
import { SettingsPage } from "./SettingsPage";

interface Model {
  groupId: number;
  draft: SettingsDraft<Group>;
}

export function open(entry: Entry<{ groupId: number }>): Model {
  const { groupId } = entry.args;
  // No `refuse` is passed, so the inputs must keep the values valid: the name form does not allow
  // an empty text, and the tag is picked from the group's own `tags`.
  const draft = new SettingsDraft<Group>(entry, {
    load: (signal) => loadGroup(groupId, signal),
    save: (group) => saveGroup(groupId, group),
    question: R.string("save_notice"),
    success: () => R.string("modify_success"),
  });
  return { groupId, draft };
}

export const View = observer(function GroupSettingsScreen({ model }: { model: Model }) {
  return (
    <SettingsPage of={model.draft} title={R.string("manage_group")}>
      {(group) => <Form group={group} model={model} />}
    </SettingsPage>
  );
});

const Form = observer(function Form({ group, model: { groupId, draft } }: { group: Group; model: Model }) {
  // `tag` holds the `val` of one entry in `tags`. The row looks up its label at each render, and
  // has no subtitle if no entry matches.
  const { name, tag, tags, isFounder } = group;
  const rename = async () => {
    const text = await openFormScreen({ title: R.string("group_name"), value: name, allowEmpty: false });
    // Compared with undefined, which is the result that must not change the name.
    if (text !== undefined) draft.set({ name: text });
  };
  const chooseTag = async () => {
    const chosen = await RadioBottomSheet.show(tags, { title: R.string("please_choose_num") });
    // Tests the chosen entry and not its `val`, so an entry whose `val` is 0 can be chosen too.
    // Only the `val` is stored.
    if (chosen) draft.set({ tag: chosen.val });
  };
  // Here both `allow_manage` and `allow_invite` are for the founder, while a family shows its
  // invite switch without that condition.
  return (
    <>
      <ListSectionWrapper showDivider>
        <ListTile title={R.string("group_name")} subTitle={name} onTap={rename} />
        <ListTile title={R.string("group_tag")} subTitle={tags.find(({ val }) => val === tag)?.label} onTap={chooseTag} />
      </ListSectionWrapper>
      <ListSectionWrapper showDivider>
        <ListTile title={R.string("fleet_black_list")} onTap={() => stack.push("/groupblack", { groupId })} />
      </ListSectionWrapper>
      {isFounder && (
        <>
          <SwitchListTile
            title={R.string("group_allow_manage")}
            value={group.allow_manage}
            onChanged={(allow_manage) => draft.set({ allow_manage })}
          />
          <SwitchListTile
            title={R.string("group_allow_invite")}
            value={group.allow_invite}
            onChanged={(allow_invite) => draft.set({ allow_invite })}
          />
        </>
      )}
      <SwitchListTile
        title={R.string("allow_search_add")}
        value={group.allow_search}
        onChanged={(allow_search) => draft.set({ allow_search })}
      />
    </>
  );
});
