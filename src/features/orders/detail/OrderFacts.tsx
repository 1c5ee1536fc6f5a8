/*
 * Lists what was ordered, when, how much and, for an offline service, where. The address becomes a
 * button for directions if its location holds coordinates, and stays plain text otherwise.
 */
import { observer } from "mobx-react-lite";
import { R as Base } from "../../../base/R";
import { formatOrderTime } from "../../../base/words/times";
import type { Order } from "../../../kit/orders/Order";
import { serviceTypeName } from "../../../kit/orders/serviceTypeName";
import { Picture } from "../../../kit/pictures/Picture";
import { WebviewScreen } from "../../../kit/web/openWeb";
import { directionsUrl } from "../../../link/Location";
import { formatOrderCount, placeName } from "../parts/inText";
import { R } from "../R";
import css from "./OrderFacts.module.css";

/** The coordinates of a place. Undefined for other text, which the other side may have sent. */
const pointOf = (location: string) => /^-?\d{1,3}(\.\d+)?,-?\d{1,2}(\.\d+)?$/.exec(location)?.[0];

export const OrderFacts = observer(function OrderFacts({ order }: { order: Order }) {
  const { skill, type, begin, num, text, place } = order;
  // The conditions compare with 0 instead of using the number itself, since React would print a
  // bare 0 but leaves out false. An order without a start or a count thus keeps its label beside
  // an empty value.
  return (
    <dl className={css.facts}>
      <dt>{R.string("order_category")}</dt>
      <dd>{skill.name}</dd>
      <dt>{R.string("order_form")}</dt>
      <dd>{serviceTypeName(type)}</dd>
      <dt>{R.string("order_date")}</dt>
      <dd>{begin > 0 && num > 0 && formatOrderTime(begin)}</dd>
      <dt>{R.string("order_receiving")}</dt>
      <dd>{num > 0 && formatOrderCount(num, order.unit)}</dd>
      <dt>{R.string("order_description")}</dt>
      <dd>{text || R.string("order_null")}</dd>
      {type === "offline" && (
        <>
          <dt>{R.string("order_address")}</dt>
          <dd>{place && <Way place={place} />}</dd>
        </>
      )}
    </dl>
  );
});

/**
 * The pattern in pointOf must match the whole location, with up to three digits before the first
 * decimal point and two before the second. "116.4,39.9" gives a button, while "39.9,116.4" or a
 * street name gives the words alone. Nothing but such a pair of numbers reaches directionsUrl as
 * the point.
 */
function Way({ place }: { place: NonNullable<Order["place"]> }) {
  const { name, location } = place;
  const at = pointOf(location);
  const words = placeName(place);
  if (!at) return words;
  return (
    <button type="button" className={css.place} onClick={() => WebviewScreen.show({ url: directionsUrl(at, name), title: name })}>
      {words}
      <Picture src={Base.imagePath("go.svg")} width={16} />
    </button>
  );
}
