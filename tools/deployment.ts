import { baseColors } from "./theme.ts";

type Values = Record<string, unknown>;

/** They name no place, secret or account, so a deployment may have the same. */
export const common = new Set([
  "appName",
  "useCustomPort",
  "linkSchemes",
  "pictureHosts",
  "withUnder",
  "withGuess",
  "withWolf",
  "appIds",
  "channelSuffixes",
  "iosChannel",
  "videoHook",
  "palette",
]);

const isOf = (local: Values, known: unknown[], value: unknown) =>
  known.includes(value) || (typeof value === "string" && value.includes(`${local.mainDomain}`));

/** The client knows its main edition by that word, whatever the app is called. */
const hasMainEdition = (ids: unknown) => {
  const { android, ios } = (ids as { quorin?: Values })?.quorin ?? {};
  return typeof android === "string" && typeof ios === "string";
};

/** The inks for its words are counted from these colours, so each is written in one way. */
export const paletteFaults = (palette: unknown) =>
  Object.entries(Object(palette)).flatMap(([name, color]) => {
    if (!(name in baseColors)) return [`palette: no colour is called "${name}"`];
    return /^#([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i.test(`${color}`)
      ? []
      : [`palette: "${name}" is written as #9956d4 or #9956d4cc`];
  });

/** What keeps a deployment's own values from going out: whatever is missing, or the local service's and known to everybody. */
export function faultsOf(own: Values, local: Values): string[] {
  return Object.entries(local).flatMap(([name, known]) => {
    if (name === "local") return own.local ? ["local: only the local service has it"] : [];
    if (!(name in own)) return [`${name}: is missing`];
    if (name === "appIds" && !hasMainEdition(own[name])) return ['appIds: needs "quorin" with its ids for "android" and "ios"'];
    if (name === "palette") return paletteFaults(own[name]);
    if (common.has(name)) return [];
    return [own[name]].flat().some((value) => isOf(local, [known].flat(), value)) ? [`${name}: is the local service's`] : [];
  });
}
