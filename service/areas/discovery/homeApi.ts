import type { ActivityBanner, GameEntry, HomeActivity } from "../../../wire/home";
import { openApi, ReplyWithExtras } from "../../server/api";
import { fromSerial } from "../../world/serials";
import { teamEntries, teamList } from "../premade/teams";
import { banners, sinceWhen } from "./banners";

/** No app store reviews this build, so clients need not hide anything. */
openApi("home/friendnew", () => new ReplyWithExtras([], { ok: false }));

openApi("match/top", (): GameEntry[] => teamEntries());

openApi("match/homelist", ({ form }) => {
  const { data, beside } = teamList.since(fromSerial(form.snapshot_id));
  return new ReplyWithExtras(data, beside);
});

const activityPage = (origin: string, id = 0) => `${origin.replace("//api.", "//pc.")}/activity/${id}`;

openApi("invite/banner", ({ origin }): ActivityBanner => {
  const id = banners[0]?.id;
  return { icon: `banner/${id}.webp`, url: activityPage(origin, id) };
});

openApi("home/banner", ({ origin }): HomeActivity[] =>
  banners.map((banner) => ({
    id: banner.id,
    title: banner.title,
    icon: `activity/${banner.id}.webp`,
    data: "",
    url: activityPage(origin, banner.id),
    type: "web",
    dateline: sinceWhen(banner),
  })),
);

openApi("room/banner", ({ origin }) =>
  banners.slice(0, 3).map(({ id, title }, index) => ({
    image: `badge/${id}.webp`,
    title,
    data: "",
    duration: 5,
    ...(index < 2 ? { type: "web" as const, url: activityPage(origin, id) } : { type: "app" as const, url: "banner" }),
  })),
);
