type Values = Record<string, unknown>;

/** They name no place, secret or account, so a deployment may have the same. */
const common = new Set(["useCustomPort", "linkSchemes", "appIds", "channelSuffixes", "iosChannel", "videoHook", "palette"]);

const isOf = (local: Values, known: unknown[], value: unknown) =>
  known.includes(value) || (typeof value === "string" && value.includes(`${local.mainDomain}`));

/** What keeps a deployment's own values from going out: whatever is missing, or the local service's and known to everybody. */
export function faultsOf(own: Values, local: Values): string[] {
  return Object.entries(local).flatMap(([name, known]) => {
    if (name === "local") return own.local ? ["local: only the local service has it"] : [];
    if (!(name in own)) return [`${name}: is missing`];
    if (common.has(name)) return [];
    return [own[name]].flat().some((value) => isOf(local, [known].flat(), value)) ? [`${name}: is the local service's`] : [];
  });
}
