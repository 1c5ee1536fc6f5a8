/*
 * Draws one `DiscoveryRow` as a list item, with a button for the whole row that calls `open`. The
 * extras depend on `name`: "active" shows its title and, while `model.hasNews`, a mark, whereas
 * "rank" shows the leader's avatar and level. The number of people online appears only above zero.
 */
import { observer } from "mobx-react-lite";
import { Avatar } from "../../kit/people/Avatar";
import { Picture } from "../../kit/pictures/Picture";
import css from "./DiscoveryItemWidget.module.css";
import type { DiscoveryModel, DiscoveryRow } from "./DiscoveryModel";
import { discoveryItemLabel, discoveryItemPicture, rowPortraitsOf } from "./looks";
import { R } from "./R";

/** A row with its name at the left and people at the right, so that the page shows company, not a menu. */
export const DiscoveryItemWidget = observer(function DiscoveryItemWidget({
  row,
  model,
}: {
  row: DiscoveryRow;
  model: DiscoveryModel;
}) {
  const { name, online, title, leader, open } = row;
  // Levels count from 1 but the array from 0, so 1 gives the first name and 5 the last. For 0 or 6
  // the lookup gives undefined, and the row then leaves the level out.
  const level = R.array("levels")[leader.level - 1];
  return (
    <li className={css.row}>
      <button type="button" data-whole="row" aria-label={discoveryItemLabel(name)} onClick={() => open()} />
      <Picture src={discoveryItemPicture(name)} width={30} />
      <b>{discoveryItemLabel(name)}</b>
      {online > 0 && <span className={css.online}>{R.string("people_online", online)}</span>}
      <span className={css.title}>
        {name === "active" && model.hasNews && <i />}
        {name === "active" && <span>{title}</span>}
      </span>
      <span className={css.faces}>
        {rowPortraitsOf(name).map((face) => (
          <Picture key={face} src={face} width={36} />
        ))}
        {name === "rank" && <Avatar icon={leader.icon} size={36} />}
        {name === "rank" && level && <em>{level}</em>}
      </span>
      <Picture src={R.imagePath("go.svg")} width={16} />
    </li>
  );
});
