import { type MembershipState, membershipStates } from "../../../wire/communities";
import { searchHitTypes } from "../../../wire/search";
import { System } from "../../base/phone/System";
import { oneOf, toInt, toItems, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";
import { userRelations } from "../../link/userRelations";

export interface SearchResult {
  uid: number;
  name: string;
  icon: string;
  isHot: boolean;
}

/** A family, or a group of friends. */
export interface Community extends SearchResult {
  /** The short number, if there is one. */
  prefix: string;
  /** The user's membership. */
  state: MembershipState | undefined;
}

export interface Findings {
  families: Community[];
  groups: Community[];
  people: SearchResult[];
}

export async function search(keyword: string, signal: AbortSignal): Promise<Findings> {
  const sent = await ask("search/user", { form: { k: keyword, version: 2 }, signal });
  const findings: Findings = { families: [], groups: [], people: [] };
  toItems(sent, ({ type: sentType, uid, name, icon, hot, follow, prefix, state }) => {
    const type = oneOf(searchHitTypes, sentType);
    const found = { uid: toInt(uid), name: toText(name), icon: toText(icon), isHot: toInt(hot) > 0 };
    if (type === "fleet") {
      const kind = System.isFamily(found.uid) ? "families" : "groups";
      findings[kind].push({ ...found, prefix: toText(prefix), state: oneOf(membershipStates, state) });
    }
    if (type !== "user") return;
    if (found.uid !== Session.uid) userRelations.setFollowed(found.uid, toInt(follow) > 0);
    findings.people.push(found);
  });
  return findings;
}
