/*
 * Edits the settings of a family as a draft. `open` gives `SettingsDraft` the functions that load,
 * check and save the family, and creates an upload model whose result also lands in the draft.
 * `SettingsPage` hands the family to `Form`, where text forms, switches and the picture all write
 * through `draft.set`. The edited fields therefore reach `saveFamily` together, when the draft is
 * submitted.
 */
import { observer } from "mobx-react-lite";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { type FormConfig, openFormScreen } from "../../../kit/form/openFormScreen";
import { ListSectionWrapper } from "../../../kit/lists/ListSectionWrapper";
import { ListTile } from "../../../kit/lists/ListTile";
import { SwitchListTile } from "../../../kit/lists/SwitchListTile";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { ImageUpload } from "../../../kit/upload/ImageUpload";
import { ImageUploadModel } from "../../../kit/upload/ImageUploadModel";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { type Family, loadFamily, saveFamily } from "../family/familyApi";
import { R } from "../R";
import css from "./FamilySettingsScreen.module.css";
import { SettingsDraft } from "./SettingsDraft";
import { SettingsPage } from "./SettingsPage";

interface Model {
  groupId: number;
  draft: SettingsDraft<Family>;
  cover: ImageUploadModel;
}

/**
 * Returns the message for the first thing that is lacking, or undefined if the family can be
 * saved. The name is tested first, so a family with neither name nor picture gets the message
 * about the name.
 */
function refuse({ name, icon }: Family) {
  if (!name) return R.string("fleet name can not be empty");
  return icon ? undefined : R.string("select_an_image");
}

export function open(entry: Entry<{ groupId: number }>): Model {
  const { groupId } = entry.args;
  const draft = new SettingsDraft<Family>(entry, {
    // Runs when the page opens and again on submit, when the user's changes are laid over the
    // fresh family. What another manager saved meanwhile is thus kept.
    load: (signal) => loadFamily(groupId, signal),
    refuse,
    save: (family) => saveFamily(groupId, family),
    question: R.string("fleet_saved_setting"),
    // A set `tmp_icon` marks a picture that waits for an audit, as the form also shows, so the
    // message then says so instead of reporting plain success.
    success: ({ tmp_icon }) => R.string(tmp_icon ? "profile_update_need_audited" : "profile_update_success"),
  });
  // The uploaded name goes into both fields: `icon` makes the form show the new picture and
  // satisfies `refuse`, and `tmp_icon` brings up the note that it is still to be audited.
  const onComplete = ({ name }: { name: string }) => {
    draft.set({ icon: name, tmp_icon: name });
    return true;
  };
  return { groupId, draft, cover: new ImageUploadModel({ params: { hook: "fleet" }, onComplete }, entry.life) };
}

export const View = observer(function FamilySettingsScreen({ model }: { model: Model }) {
  return (
    <SettingsPage of={model.draft} title={R.string("fleet_manager")}>
      {(family) => <Form family={family} model={model} />}
    </SettingsPage>
  );
});

const Form = observer(function Form({ family, model: { groupId, draft, cover } }: { family: Family; model: Model }) {
  const edit = async (key: "prefix" | "name" | "description", config: Partial<FormConfig>) => {
    // `config` is spread last, so a caller can override the defaults before it. For `prefix` it
    // adds a limit of 4 and a tip.
    const text = await openFormScreen({ value: family[key], allowEmpty: false, ...config });
    // An undefined result leaves the draft as it was. Otherwise only the edited field is set: for
    // the key `name` and the text "A", the change is { name: "A" }.
    if (text !== undefined) draft.set({ [key]: text });
  };
  // `isFounder` decides on two switches, `allow_manage` and `quiet`. The other settings can be
  // edited without it.
  const { prefix, name, description, icon, tmp_icon, isFounder } = family;
  // Mind the pairs: the label `fleet_name` belongs to the field `prefix`, and `fleet_title` to the
  // field `name`. Each label serves as the title of the row and of the form it opens.
  const [short, long, about] = [R.string("fleet_name"), R.string("fleet_title"), R.string("fleet_introdction")];
  return (
    <>
      <ListSectionWrapper showDivider>
        <div className={css.cover}>
          {R.string("screen_image")}
          {tmp_icon && R.string("to be audited")}
          <ImageUpload model={cover} size={56} label={R.string("screen_image")}>
            {icon ? (
              <CachedNetworkImage imageUrl={trustedImageUrl(icon, "!head150")} width={56} />
            ) : (
              <Picture src={R.imagePath("profile_add.png")} width={24} />
            )}
          </ImageUpload>
        </div>
        <ListTile title="ID" subTitle={groupId} hasArrow={false} />
        <ListTile
          title={short}
          subTitle={prefix}
          onTap={() => edit("prefix", { title: short, maxLength: 4, tip: R.string("fleet_tips") })}
        />
        <ListTile title={long} subTitle={name} onTap={() => edit("name", { title: long })} />
        <ListTile
          title={about}
          subTitle={description || R.string("fleet_introduction")}
          onTap={() => edit("description", { title: about, type: "textArea" })}
        />
      </ListSectionWrapper>
      <ListSectionWrapper showDivider>
        {isFounder && (
          <SwitchListTile
            title={R.string("fleet_allow_manage")}
            value={family.allow_manage}
            onChanged={(allow_manage) => draft.set({ allow_manage })}
          />
        )}
        <SwitchListTile
          title={R.string("fleet_allow_invite")}
          value={family.allow_invite}
          onChanged={(allow_invite) => draft.set({ allow_invite })}
        />
        <SwitchListTile
          title={R.string("allow_search_add")}
          value={family.allow_search}
          onChanged={(allow_search) => draft.set({ allow_search })}
        />
        {isFounder && (
          <SwitchListTile title={R.string("full prohibition")} value={family.quiet} onChanged={(quiet) => draft.set({ quiet })} />
        )}
      </ListSectionWrapper>
      <ListTile title={R.string("fleet_black_list")} onTap={() => stack.push("/fleetuserlist", { groupId, type: "black" })} />
    </>
  );
});
