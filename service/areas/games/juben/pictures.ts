import { emojiFileName } from "../../../pictures/emojiFileName";
import { registerPicture, svg } from "../../../pictures/registerPicture";
import { requireScript } from "./Juben";

registerPicture(/^juben\/(\d+)\/cover\.webp$/, (jid) => requireScript(jid).cover);

/** The picture of a place: a thing in the light of a lantern. */
registerPicture(/^juben\/(\d+)\/scene(\d+)\.webp$/, async (jid, sid) => {
  const { emojiImage } = await import("../../../pictures/things");
  const thing = requireScript(jid).scenes.find((scene) => scene.sid === Number(sid))?.thing ?? "🔍";
  return svg(
    440,
    420,
    `<radialGradient id="a" cy=".47" r=".62"><stop stop-color="#FFC98A"/><stop offset=".38" stop-color="#C9748A"/><stop offset=".72" stop-color="#5B3A86"/><stop offset="1" stop-color="#2E2262"/></radialGradient>
    <path fill="url(#a)" d="M0 0h440v420H0z"/><ellipse cx="220" cy="340" rx="112" ry="18" fill="#2E1A4A" opacity=".35"/>${await emojiImage(emojiFileName(thing), 88, 66, 264)}`,
  );
});

/** The background of a role's picture: fog under the moon. */
const night = (
  width: number,
  height: number,
) => `<linearGradient id="s" x2="0" y2="1"><stop stop-color="#3D4488"/><stop offset="1" stop-color="#6F55A0"/></linearGradient>
  <radialGradient id="m"><stop offset=".2" stop-color="#FFF1D6" stop-opacity=".85"/><stop offset="1" stop-color="#FFF1D6" stop-opacity="0"/></radialGradient>
  <path fill="url(#s)" d="M0 0h${width}v${height}H0z"/><circle cx="${width * 0.94}" cy="${height * 0.24}" r="${width * 0.4}" fill="url(#m)"/>
  <circle cx="${width * 0.94}" cy="${height * 0.24}" r="${width * 0.12}" fill="#FFF1D6"/>
  <path fill="#8069B4" opacity=".8" d="M0 ${height * 0.72}q${width * 0.3} -${height * 0.05} ${width * 0.55} 0t${width * 0.45} -${height * 0.02}V${height}H0z"/>`;

registerPicture(/^juben\/(\d+)\/(role|icon)(\d+)\.webp$/, async (jid, kind, id) => {
  const { figure } = await import("../../../pictures/faces");
  const [, sex = "f", seed = "1"] =
    /^([fm])(\d+)$/.exec(requireScript(jid).roles.find((role) => role.id === Number(id))?.face ?? "") ?? [];
  const [height, place] = kind === "role" ? [724, "translate(-70 84) scale(1.28)"] : [500, ""];
  return svg(500, height, `${night(500, height)}<g transform="${place}">${figure(seed, sex as "f" | "m")}</g>`);
});
