import type { ActivityBanner, GameEntry, HomeActivity } from "../../../wire/home";
import { publicApi, ReplyWithExtras } from "../../server/api";
import { serialToNumber } from "../../world/serials";
import { matchedGameEntries, teamList } from "../premade/teams";
import { bannerPublishedAt, banners } from "./banners";

/** No app store reviews this build, so clients need not hide anything. */
publicApi("home/friendnew", () => new ReplyWithExtras([], { ok: false }));

publicApi("match/top", (): GameEntry[] => matchedGameEntries());

publicApi("match/homelist", ({ form }) => {
  const { data, beside } = teamList.since(serialToNumber(form.snapshot_id));
  return new ReplyWithExtras(data, beside);
});

const activityPage = (origin: string, id = 0) => `${origin.replace("//api.", "//pc.")}/activity/${id}`;

publicApi("invite/banner", ({ origin }): ActivityBanner => {
  const id = banners[0]?.id;
  return { icon: `banner/${id}.webp`, url: activityPage(origin, id) };
});

publicApi("home/banner", ({ origin }): HomeActivity[] =>
  banners.map((banner) => ({
    id: banner.id,
    title: banner.title,
    icon: `activity/${banner.id}.webp`,
    data: "",
    url: activityPage(origin, banner.id),
    type: "web",
    dateline: bannerPublishedAt(banner),
  })),
);

publicApi("room/banner", ({ origin }) =>
  banners.slice(0, 3).map(({ id, title }, index) => ({
    image: `badge/${id}.webp`,
    title,
    data: "",
    duration: 5,
    ...(index < 2 ? { type: "web" as const, url: activityPage(origin, id) } : { type: "app" as const, url: "banner" }),
  })),
);
