import type { PlaceExtra } from "../../../../wire/cards";
import type { UnknownFields } from "../../../../wire/replies";
import { deployment, withApiPort } from "../../../base/deployment";
import { System } from "../../../base/phone/System";
import { toDouble, toText } from "../../../base/read";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { WebviewScreen } from "../../../kit/web/openWeb";
import { directionsUrl } from "../../../link/Location";
import css from "./cards.module.css";

interface Spot {
  name: string;
  /** Longitude and latitude, as the map service writes them. */
  at: string | undefined;
}

export const place = "bare";

export function read({ lng, lat, poi }: UnknownFields<PlaceExtra>): Spot | undefined {
  const [east, north] = [toDouble(lng, Number.NaN), toDouble(lat, Number.NaN)];
  const isSomewhere = Math.abs(east) <= 180 && Math.abs(north) <= 90;
  const name = toText(poi);
  return isSomewhere || name ? { name, at: isSomewhere ? `${east},${north}` : undefined } : undefined;
}

const mapOf = (at: string) => {
  const markers = `-1,${System.domain}public/static/icon/map_loc.png,0:${at}`;
  const query = new URLSearchParams({ markers, size: "200*200", key: deployment.mapKey, zoom: "14" });
  return `${withApiPort(deployment.mapAddress)}/v3/staticmap?${query}`;
};

export function View({ data: { name, at } }: { data: Spot }) {
  if (!at) return <p className={css.place}>{name}</p>;
  return (
    <button type="button" className={css.map} onClick={() => WebviewScreen.show({ url: directionsUrl(at, name), title: name })}>
      <CachedNetworkImage imageUrl={mapOf(at)} width={200} height={164} />
      {name && <span className={css.place}>{name}</span>}
    </button>
  );
}
