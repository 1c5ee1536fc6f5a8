import deployment from "../../../wire/deployment.json";
import navigation from "../../pages/navigation.html?raw";
import picker from "../../pages/picker.html?raw";
import { mapOf, pin } from "../../pictures/map";
import { httpApp } from "../../server/httpApp";

/** AMap's code, name, longitude and latitude of the cities that the simulated map service knows. */
const cities: [code: string, name: string, longitude: number, latitude: number][] = [
  ["010", "北京市", 116.41, 39.9],
  ["021", "上海市", 121.47, 31.23],
  ["020", "广州市", 113.26, 23.13],
  ["0755", "深圳市", 114.06, 22.54],
  ["0571", "杭州市", 120.16, 30.27],
  ["025", "南京市", 118.8, 32.06],
  ["027", "武汉市", 114.3, 30.59],
  ["028", "成都市", 104.07, 30.57],
  ["023", "重庆市", 106.55, 29.56],
  ["029", "西安市", 108.94, 34.34],
];

httpApp.get("/amap/v3/geocode/regeo", (c) => {
  if (c.req.query("key") !== deployment.mapKey) return c.json({ status: "0", info: "INVALID_USER_KEY" });
  const [longitude = 0, latitude = 0] = (c.req.query("location") ?? "").split(",").map(Number);
  const far = ([, , x, y]: (typeof cities)[number]) => Math.hypot(x - longitude, y - latitude);
  const [citycode, city] = cities.toSorted((a, b) => far(a) - far(b))[0] ?? [];
  return c.json({ status: "1", info: "OK", regeocode: { addressComponent: { citycode, city, province: "" } } });
});

/** The page for choosing a place. It has another host than the client, as the real one does. */
httpApp.get("/pc./picker/", (c) =>
  c.req.query("key") === deployment.pickerKey ? c.html(picker) : c.text("INVALID_USER_KEY", 403),
);

const mapAt = (place = "") => {
  const [longitude = 0, latitude = 0] = place.split(",").map(Number);
  return mapOf(longitude || 0, latitude || 0);
};

/** A map picture of the place in `markers`: `-1,ICON,0:120.1,30.2`. */
httpApp.get("/amap/v3/staticmap", (c) => {
  if (c.req.query("key") !== deployment.mapKey) return c.json({ status: "0", info: "INVALID_USER_KEY" });
  return c.body(mapAt(c.req.query("markers")?.split(":").at(-1)), 200, { "content-type": "image/svg+xml" });
});

httpApp.get("/pc./navi/", (c) => {
  const map = mapAt(c.req.query("dest")).replace("<svg", '<svg preserveAspectRatio="xMidYMid slice"');
  return c.html(navigation.replace("<!--map-->", map));
});

httpApp.get("/public/static/icon/map_loc.png", (c) => {
  const marker = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-26 -64 52 68">${pin}</svg>`;
  return c.body(marker, 200, { "content-type": "image/svg+xml" });
});
