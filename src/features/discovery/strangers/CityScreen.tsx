/*
 * Offers cities as buttons and hands the tapped one to `close` as the page's result. The phone's
 * own city comes from the model, which the component observes, so the page redraws once the search
 * for it ends. Until then a button that calls `locate` takes its place.
 */
import { observer } from "mobx-react-lite";
import { Button } from "../../../kit/controls/Button";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { CityPickerModel } from "./CityPickerModel";
import css from "./CityScreen.module.css";
import { anyCity, type City, hotCities } from "./cities";

export const open = ({ close }: Entry<object, City>) => ({ city: new CityPickerModel(), close });

/** Chooses a city to search in: the phone's own, or a large one. */
export const View = observer(function CityScreen({ model: { city, close } }: { model: ReturnType<typeof open> }) {
  const { code, own, locate } = city;
  // Compares by `code`, not by object, so the own city is also marked as pressed where it appears
  // among the large ones.
  const chip = (one: City) => (
    <Button key={one.code} size="small" pressed={one.code === code} onTap={() => close(one)}>
      {one.name}
    </Button>
  );
  // `own` has three states: a city, null after a failed search, and undefined while the search
  // still runs.
  const status = own
    ? R.string("selector_locationed", own.name)
    : R.string(own === null ? "get_city_failed" : "wait_locationing");
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("geo_position")} />}>
      <div className={css.page}>
        {chip(anyCity())}
        <h2>{R.string("selector_location")}</h2>
        <div className={css.own}>
          {own ? (
            chip(own)
          ) : (
            <Button size="small" kind="plain" onTap={locate}>
              {R.string("selector_locationing")}
            </Button>
          )}
          <span role="status">{status}</span>
        </div>
        <h2>{R.string("selector_hot")}</h2>
        <div className={css.grid}>{hotCities().map(chip)}</div>
      </div>
    </OverflowScaffold>
  );
});
