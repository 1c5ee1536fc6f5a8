import { observer } from "mobx-react-lite";
import { Switch } from "../../../kit/controls/Switch";
import { LineSetting } from "../../../kit/lists/LineSetting";
import { ListSectionWrapper } from "../../../kit/lists/ListSectionWrapper";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { RoomModifyModel, wolfModes } from "./RoomModifyModel";

export const open = (entry: Entry<{ rid: number }>) => new RoomModifyModel(entry);

export const View = observer(function RoomModifyScreen({ model }: { model: RoomModifyModel }) {
  const { draft, save, write, chooseCategory, chooseMode, lock } = model;
  const foot = (
    <BottomButton disabled={!draft.value} busy={save.busy} onTap={save.run}>
      {R.string("confirm")}
    </BottomButton>
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("room_modify_chat_room")} />} bottomNavigationBar={foot}>
      <QueryView of={draft}>
        {(room) => {
          const { property, prefix, name, type, description, mode, isLocked, password, categories } = room;
          const category = categories.find(({ key }) => key === type)?.label;
          const toggle = (on = !isLocked) => lock(room, on);
          return (
            <>
              <ListSectionWrapper showDivider>
                {property === "business" && (
                  <LineSetting title={R.string("room_name")} message={prefix} onTap={() => write(room, "prefix")} />
                )}
                <LineSetting title={R.string("room_title")} message={name} onTap={() => write(room, "name")} />
                <LineSetting title={R.string("room_category")} message={category} onTap={() => chooseCategory(room)} />
                {type === "wolf" && (
                  <LineSetting
                    title={R.string("room_mode")}
                    message={wolfModes[mode === 2 ? 1 : 0]?.label}
                    onTap={() => chooseMode(room)}
                  />
                )}
                <LineSetting
                  title={R.string("room_placard")}
                  message={description.replaceAll("\n", "")}
                  onTap={() => write(room, "description")}
                />
              </ListSectionWrapper>
              <LineSetting
                title={R.string("room_add_lock")}
                render={<Switch label={R.string("room_add_lock")} value={isLocked} onChanged={toggle} />}
                onTap={toggle}
              />
              <LineSetting
                title={R.string("password")}
                message={password}
                onTap={isLocked ? () => write(room, "password") : undefined}
              />
            </>
          );
        }}
      </QueryView>
    </OverflowScaffold>
  );
});
