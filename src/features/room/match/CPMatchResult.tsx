/*
 * Reads the service's data about a matched couple and draws it as a celebration. The component
 * accepts only what `readCouple` returns, so raw data has to pass through that function first. The
 * level then decides the title, the heart's picture and the attributes for the style sheet.
 */
import type * as wire from "../../../../wire/notices";
import type { UnknownFields } from "../../../../wire/replies";
import { Util } from "../../../base/phone/Util";
import { toInt, toObject, toText } from "../../../base/read";
import { formatDay } from "../../../base/words/times";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import css from "./CPMatchResult.module.css";
import { levelPicture, toCoupleLevel } from "./looks";
import { R } from "./R";

const readPerson = (value: unknown) => {
  const { name, icon } = toObject(value);
  return { name: toText(name), icon: toText(icon) };
};

/**
 * Gives the service's fields the names that the component uses: `rname` becomes the room's name,
 * and `package` the number shown as hearts. The date is already formatted here, so the component
 * receives finished text.
 */
export function readCouple(data: unknown) {
  const couple: UnknownFields<wire.Couple> = toObject(data);
  return {
    one: readPerson(couple.user_a),
    other: readPerson(couple.user_b),
    level: toInt(couple.level),
    date: formatDay(toInt(couple.dateline)),
    roomName: toText(couple.rname),
    word: toText(couple.word),
    hearts: toInt(couple.package),
  };
}

/** Shows a new couple, who come together from the edges of the screen. */
export const CPMatchResult = ({ couple }: { couple: ReturnType<typeof readCouple> }) => {
  // `level` is still the service's raw number. The title and `data-level` use it limited to 0 to
  // 3, while `data-apart` compares the raw value with 0. Level 7 thus gets the fourth title,
  // "天生一对", and level 0 the first, "怦然心动", with `data-apart` false.
  const { one, other, level, date, roomName, word, hearts } = couple;
  return (
    <section className={css.screen} data-level={toCoupleLevel(level)} data-apart={level > 0} role="status">
      <p className={css.date}>
        <NumText>{date}</NumText>
      </p>
      <h2>{R.array("room_match_levels")[toCoupleLevel(level)]}</h2>
      <div className={css.pair}>
        <Avatar icon={other.icon} size={95} />
        <Avatar icon={one.icon} size={95} />
        <span className={css.heart}>
          <Picture src={levelPicture(level)} width={48} />
        </span>
      </div>
      <p className={css.names}>
        {R.string("room_congratulations")} <b>{one.name}</b> {R.string("with")} <b>{other.name}</b>
      </p>
      <p>{R.string("room_user_in_friends_room", `${Util.appName} [${roomName}] `, word)}</p>
      <p>
        <em>{R.string("room_heart_value")}</em> <NumText>{hearts}</NumText> {Util.coin}
      </p>
    </section>
  );
};
