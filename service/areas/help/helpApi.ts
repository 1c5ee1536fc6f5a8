import deployment from "../../../wire/deployment.json";
import { boxGrades } from "../../../wire/gifts";
import { helpArticles } from "../../pages/help";
import { webPage } from "../../pages/webPage";
import { publicApi, ReplyWithExtras } from "../../server/api";
import { httpApp } from "../../server/httpApp";
import { requireCommodity } from "../bag/bags";
import { boxCid, oddsOf } from "../gift/luck";

const texts = new Map(Object.entries(helpArticles));

/** The odds of each box at this hour. */
const boxOdds = () =>
  boxGrades.map((grade) => {
    const odds = [...oddsOf(grade)].map(([{ name }, odd]) => `${name} ${(odd * 100).toFixed(2)}%`);
    return `${requireCommodity(boxCid(grade)).name}现在的概率：${odds.join("，")}`;
  });

/** The articles of the help page. Topics such as "k4a" and "k4", for two platforms, have the same text. */
httpApp.on("GET", ["/help", "/help/", "/pc./help"], (c, next) => {
  const topic = c.req.query("q");
  if (topic === undefined) return next(); // the client has a page at this address, too
  const text = texts.get(topic.replace(/a$/, ""));
  if (!text) return c.notFound();
  const lines = [...text.split("\n"), ...(topic === "k21" ? boxOdds() : [])];
  const body = lines.map((line) => `<p>${line}</p>`);
  return c.html(webPage("帮助", body.join("")));
});

publicApi("account/getMix", ({ origin }) => {
  const config = {
    wechat_text: "客服微信：quorin-help",
    offical_prefix_text: "官方网站：",
    offical_url_text: deployment.appName,
    offical_url_redirect: `${origin.replace("//api.", "//pc.")}/qz`,
  };
  return new ReplyWithExtras("about", { config });
});
