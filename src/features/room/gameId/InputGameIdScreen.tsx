/*
 * Lets the user view and change his id and zone in one outside game. `open` creates the title and
 * the model for a page, and the view renders the model's state and hands taps back to it.
 */
import { observer } from "mobx-react-lite";
import { LineSetting } from "../../../kit/lists/LineSetting";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { gameZoneOptions } from "../../../kit/people/gameZoneOptions";
import { outsideGames } from "../../../kit/people/outsideGames";
import type { Entry } from "../../../toolkit/PageStack";
import { GameIdModel } from "./GameIdModel";
import { R } from "./R";

export const open = (page: Entry<{ type: string }>) => ({
  title: R.string("room_modify_some_gameid", outsideGames.get(page.args.type)?.name() ?? ""),
  account: new GameIdModel(page),
});

export const View = observer(function InputGameIdScreen({ model: { title, account } }: { model: ReturnType<typeof open> }) {
  // The methods can be taken off the model because it binds them with `autoBind`.
  const { id, zone, canSubmit, submit, chooseZone, writeId } = account;
  // Without a handler nothing can be submitted, for example while a save runs or before the stored
  // values are known and both fields are filled.
  const bar = <BaseAppBar title={title} actionTitle={R.string("submit")} onPressed={canSubmit ? submit.run : undefined} />;
  return (
    <OverflowScaffold appBar={bar}>
      <LineSetting
        title={R.string("room_area_service")}
        message={gameZoneOptions().find(({ key }) => key === zone)?.label}
        borderBottom
        onTap={chooseZone}
      />
      <LineSetting title="ID" message={id} borderBottom onTap={writeId} />
    </OverflowScaffold>
  );
});
