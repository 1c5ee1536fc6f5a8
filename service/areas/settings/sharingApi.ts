/*
 * Builds the cards with which users share a room, a profile or a skill, and the web page that
 * opens from such a card. Both the endpoint for the card and the page take their content from
 * `invitation`, so they agree as long as the data does not change. The `page` it returns serves
 * twice: as the end of the invitation link and as the path that the button opens in the client.
 */
import deployment from "../../../wire/deployment.json";
import sheet from "../../pages/share.html?raw";
import { webPage } from "../../pages/webPage";
import { publicApi } from "../../server/api";
import { httpApp, originOf } from "../../server/httpApp";
import { accounts, isClosed } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { offeredSkillsOf } from "../companions/companionSkills";
import { skills } from "../companions/skills";
import { isUnlistedRoom } from "../room/Room";
import { rooms } from "../room/rooms";

/** The content of an invitation to a room, a user or a skill. Does not show the name of a hidden room. */
function invitation(kind: string, id: number, cid = 0) {
  if (kind === "room") {
    const room = rooms.find(id);
    const { name, icon } = isUnlistedRoom(room) ? { name: "私密聊天室", icon: "pet/1f512.webp" } : room.config;
    return { title: name, text: "来我的聊天室，一起玩", icon, page: `room/${id}` };
  }
  const user = accounts.find(id);
  if (isClosed(user)) throw new Refusal("用户不存在");
  // Without a match, such as for a skill no longer offered, the card shows the user instead.
  const craft = offeredSkillsOf(user).find((craft) => craft.cid === cid);
  if (craft) {
    // The default applies when the skill has no photos, and gives the user's own picture.
    const [{ image: icon } = { image: user.icon }] = craft.photos;
    return { title: `${user.name} · ${skills.get(cid)?.name}`, text: craft.description, icon, page: `skill/${id}/${cid}` };
  }
  return { title: user.name, text: user.sign || `我在 ${deployment.appName} 等你`, icon: user.icon, page: `image/${id}` };
}

publicApi("cloud/shareparams", ({ form: { uid, cid, tp }, origin }) => {
  // There is no separate kind for skills here: a user's card becomes a skill card when `cid`
  // matches one of his offered skills.
  const { title, text, icon, page } = invitation(tp === 1 ? "room" : "image", uid, cid);
  return {
    share: 1,
    share_title: title,
    share_url: `${origin.replace("//api.", "//pc.")}/invitation/${page}`,
    share_desc: text,
    share_icon: `${origin}/storage/${icon}!head150`,
  };
});

/** Escapes user text for HTML. */
const plain = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

function pageFor(kind: string, id: string, cid: string, client: string): string {
  // The route lets only digits through and `cid` defaults to "0", so both conversions give
  // numbers.
  const { title, text, icon, page } = invitation(kind, Number(id), Number(cid));
  return `<p style="text-align:center"><img src="${client}/storage/${icon}!head150" alt="" width="96" height="96" style="border-radius:50%">
    <h2 style="text-align:center">${plain(title)}</h2><p style="text-align:center">${plain(text)}</p>
    <nav style="justify-content:center"><a href="${client}/${page}">打开 ${deployment.appName}</a></nav>`;
}

/** The page behind a shared card. The room may have closed since. */
httpApp.get("/pc./invitation/:kind{room|image|skill}/:id{\\d+}/:cid{\\d+}?", (c) => {
  const { kind, id, cid = "0" } = c.req.param();
  try {
    // The page is served from the "pc." host, but pictures and the client come from the "api."
    // host.
    const client = originOf(c).replace("//pc.", "//api.");
    return c.html(webPage(deployment.mainDomain, pageFor(kind, id, cid, client)));
  } catch (error) {
    // A refusal, such as for a closed account, becomes a 404 with its message as plain text. Other
    // errors are passed on.
    if (error instanceof Refusal) return c.text(error.message, 404);
    throw error;
  }
});

/** Simulates the dialog in which WeChat or QQ sends a card. */
httpApp.get("/share/:to{wechat|moments|qq|qzone}", (c) => c.html(sheet));
