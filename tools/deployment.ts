import { baseColors } from "./theme.ts";

type Values = Record<string, unknown>;

/** The values that a deployment may share with the local service, as they hold no address, secret or account. */
export const shareableValues = new Set([
  "appName",
  "useCustomPort",
  "linkSchemes",
  "voiceEngine",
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

/** The client finds its main edition under the key "quorin", whatever the app is called. */
const hasMainEdition = (ids: unknown) => {
  const { android, ios } = (ids as { quorin?: Values })?.quorin ?? {};
  return typeof android === "string" && typeof ios === "string";
};

/** Finds unknown names and formats in a palette. Text colours are computed from it, so only hex colours are allowed. */
export const paletteFaults = (palette: unknown) =>
  Object.entries(Object(palette)).flatMap(([name, color]) => {
    if (!(name in baseColors)) return [`palette: no colour is called "${name}"`];
    return /^#([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i.test(`${color}`)
      ? []
      : [`palette: "${name}" is written as #9956d4 or #9956d4cc`];
  });

const kindOf = (value: unknown) => (Array.isArray(value) ? "list" : typeof value);

/** Why a value cannot work in any build, or undefined. */
function misfit(name: string, value: unknown, known: unknown): string | undefined {
  const isFor = (...names: string[]) => names.includes(name);
  const isEach = (form: RegExp) => [value].flat().every((text) => form.test(`${text}`));
  if (kindOf(value) !== kindOf(known)) return `is a ${kindOf(value)}, not a ${kindOf(known)}`;
  if (name.endsWith("Salt") && !value) return "is empty";
  if (name === "voiceEngine" && !isEach(/^(own|agora)$/)) return 'must be "own" or "agora"';
  if (isFor("mainDomain", "ownDomains", "pictureHosts") && !isEach(/^[\w.-]+$/)) return "is written as example.org";
  if (name.endsWith("Address") && !isEach(isFor("songSearchAddress", "songAddress") ? /^(https:|$)/ : /^https:/))
    return "must begin with https://";
  return isFor("storageAddress", "imageAddress") && isEach(/\/$/) ? "must end without a slash" : undefined;
}

/**
 * Lists the faults of a deployment's values: missing or unknown
 * names, values of the local service, and values that cannot work.
 */
export function deploymentFaults(own: Values, local: Values): string[] {
  const unknown = Object.keys(own).filter((name) => !(name in local) && name !== "once");
  const faults = Object.entries(local).flatMap(([name, known]) => {
    if (name === "local") return own.local ? ["local: only the local service has it"] : [];
    if (!(name in own)) return [`${name}: is missing`];
    if (name === "appIds" && !hasMainEdition(own[name])) return ['appIds: needs "quorin" with its ids for "android" and "ios"'];
    if (name === "palette") return paletteFaults(own[name]);
    const isKnown = !shareableValues.has(name) && [own[name]].flat().some((value) => isOf(local, [known].flat(), value));
    const fault = isKnown ? "is the local service's" : misfit(name, own[name], known);
    return fault ? [`${name}: ${fault}`] : [];
  });
  return [...unknown.map((name) => `${name}: nothing is called so`), ...faults];
}
