/*
 * Lists the help topics and opens the chosen article in a web page. The hot question and the rules
 * have fixed keys here, while the other topics come from `helpTopics`, and both kinds go through
 * `read`.
 */
import { Constant } from "../../../base/phone/Constant";
import { System } from "../../../base/phone/System";
import { reportStatistics } from "../../../base/reports/reports";
import { ListTile } from "../../../kit/lists/ListTile";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import { WebviewScreen } from "../../../kit/web/openWeb";
import { R } from "../R";
import css from "./HelpScreen.module.css";
import { helpTopics } from "./helpTopics";

export function open() {
  // Runs once for each opening of the page, not for each drawing, because it stands in `open` and
  // not in `View`.
  reportStatistics("help.into");
  return {};
}

const read = (key: string, title: string) =>
  WebviewScreen.show({ url: `${System.domain}help?q=${key}&package=${Constant.packageName}`, title });

/**
 * The cast lets a path built from a number pass the type check, so the compiler won't notice a
 * number that has no picture.
 */
const icon = (number: number) => <Picture src={R.imagePath(`help/help_${number}.svg` as "help/help_1.svg")} width={25} />;

/**
 * A topic's summary is left out when it only repeats the title, as with `k16`.
 */
export const View = () => (
  <OverflowScaffold appBar={<BaseAppBar title={R.string("help_title")} />}>
    <h2 className={css.title}>{R.string("help_hot")}</h2>
    <ListTile title={`${R.string("help_voice")}?`} onTap={() => read("k1", R.string("help_voice"))} />
    <h2 className={css.title}>{R.string("help_topics")}</h2>
    <ListTile leading={icon(1)} title={R.string("help_rules")} onTap={() => read("k3", R.string("help_rules"))} />
    <div className={css.topics}>
      {helpTopics.map(({ key, icon: number, title, message }) => (
        <button key={key} type="button" className={css.topic} onClick={() => read(key, title)}>
          {icon(number)}
          <span>
            {title}
            {message !== title && <small>{message}</small>}
          </span>
        </button>
      ))}
    </div>
  </OverflowScaffold>
);
