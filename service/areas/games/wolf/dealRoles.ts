import type { WolfRole } from "../../../../wire/wolf";
import { shuffled } from "../../../world/shuffled";
import type { PricedRole } from "./roles";

/** The role that a player wants, by his seat. */
export type Bid = readonly [seat: number, role: WolfRole];

/** Deals a role to each seat. A bid wins its role if one is still free and `take` succeeds. Earlier bids have no advantage. */
export function dealRoles(
  seats: number,
  offers: readonly PricedRole[],
  bids: readonly Bid[],
  take: (seat: number, offer: PricedRole) => boolean,
) {
  const roles: (WolfRole | undefined)[] = Array.from({ length: seats });
  const left = offers.flatMap(({ role, num }) => Array.from({ length: num }, () => role));
  const won: number[] = [];
  for (const [seat, role] of shuffled(bids)) {
    const at = left.indexOf(role);
    const offer = offers.find((one) => one.role === role);
    if (at < 0 || !offer || !take(seat, offer)) continue;
    roles[seat] = role;
    won.push(seat);
    left.splice(at, 1);
  }
  const rest = shuffled(left);
  return { roles: roles.map((role) => role ?? (rest.pop() as WolfRole)), won };
}
