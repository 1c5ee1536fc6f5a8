/*
 * Shows the available games as large tiles that send an invitation into the conversation. `open`
 * starts from the signal that ends the loading and from the bar, and returns the model that `View`
 * draws. `QueryView` passes the list on once it is loaded.
 */
import { observer } from "mobx-react-lite";
import { imageUrl } from "../../../base/media/imageUrl";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { R } from "../R";
import type { ChatBarModel } from "./ChatBarModel";
import { loadChatGames } from "./gamesApi";
import { TileRow } from "./TileRow";

export const open = (life: AbortSignal, bar: ChatBarModel) => ({ bar, games: new Query(life, loadChatGames) });

/** The games that two people can play from their chat. A tap invites the other side. */
export const View = observer(function GamePanel({ model: { bar, games } }: { model: ReturnType<typeof open> }) {
  return (
    <QueryView of={games} empty={R.string("no_games_yet")}>
      {(games) => (
        <TileRow
          large
          tiles={games.map(({ id, name, icon }) => ({
            label: name,
            picture: <CachedNetworkImage imageUrl={imageUrl(icon, "!head150")} width={60} />,
            // `sendGame` closes this panel before it sends its request, so a refusal appears as a
            // toast and not in here.
            act: () => bar.sendGame(id),
          }))}
        />
      )}
    </QueryView>
  );
});
