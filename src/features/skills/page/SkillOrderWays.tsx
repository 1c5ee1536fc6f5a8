/*
 * Lists the order options of the loaded skill as buttons that show which one is chosen. No choice
 * is held here: a tap goes to `model.choose`, which puts a new object into `choice`, and since the
 * list is an observer it then draws the tiles again.
 */
import { observer } from "mobx-react-lite";
import { Util } from "../../../base/phone/Util";
import { NumText } from "../../../kit/marks/NumText";
import { serviceTypeName } from "../../../kit/orders/serviceTypeName";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { OrderOption } from "../skillApi";
import type { SkillModel } from "./SkillModel";
import css from "./SkillOrderWays.module.css";

/** The icon of each service type, and the one that is shown while it is chosen. */
const SkillTypeSource = {
  text: { icon: "skill_f11.png", altIcon: "skill_f11s.png" },
  online: { icon: "skill_f21.png", altIcon: "skill_f21s.png" },
  video: { icon: "skill_f31.png", altIcon: "skill_f31s.png" },
  offline: { icon: "skill_f41.png", altIcon: "skill_f41s.png" },
} as const;

export const SkillOrderWays = observer(function SkillOrderWays({ model }: { model: SkillModel }) {
  // Before the skill has loaded there is no value, so the list counts as empty and the whole
  // section, heading included, is left out.
  const { ways = [] } = model.skill.value ?? {};
  if (!ways.length) return null;
  return (
    <section>
      <h2>{R.string("invitation_method")}</h2>
      <div className={css.ways}>
        {ways.map((way) => (
          <Tile key={way.id} way={way} isChosen={way.id === model.choice?.id} onTap={() => model.choose(way)} />
        ))}
      </div>
    </section>
  );
});

/**
 * Prices arrive in whole cents, so 1250 is shown as 12.5. A price of 0 hides the unit as well, and
 * an option without a type gets no picture.
 */
function Tile({
  way: { type, count, price, unit, isCheapest },
  isChosen,
  onTap,
}: {
  way: OrderOption;
  isChosen: boolean;
  onTap(): void;
}) {
  return (
    <button type="button" aria-pressed={isChosen} onClick={onTap}>
      {isCheapest && <em>{R.string("lowest_price")}</em>}
      {type && <Picture src={R.imagePath(SkillTypeSource[type][isChosen ? "altIcon" : "icon"])} width={26} />}
      <span>{serviceTypeName(type)}</span>
      {price > 0 && (
        <b>
          <NumText>{price / 100}</NumText>
          {Util.coin}
          {unit && `/${unit}`}
        </b>
      )}
      <NumText>{R.string("few_count", count)}</NumText>
    </button>
  );
}
