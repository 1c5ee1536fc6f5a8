/*
 * Checks which actions are offered for a mix of family or group, standing and the right to manage.
 * Each case names the expected labels in their order, joined by spaces.
 */
import { expect, test } from "vitest";
import type { Member } from "../memberApi";
import { communityMemberActions } from "./communityMemberActions";

/**
 * The ids matter: `System.isFamily` must accept the first and refuse the second.
 */
const [family, group] = [900_001, 8001];

test.each<[groupId: number, standing: Member["standing"], mayTreat: boolean, acts: string]>([
  [family, "normal", true, "移出本家族 加入群黑名单"],
  [group, "normal", true, "移出本群 加入群黑名单"],
  [family, "verify", true, "通过审核 拒绝加入 加入群黑名单"],
  [family, "black", true, "解除黑名单"],
  [family, "black", false, ""],
  [group, "black", false, "解除黑名单"],
  [family, "quite", true, ""],
  [family, "normal", false, ""],
])("in group %d, a member in the state %s, manageable: %s, offers: %s", (groupId, standing, mayTreat, acts) => {
  const member = { name: "", icon: "", standing, mayTreat, mutedUntil: 0 };
  expect(
    communityMemberActions({ groupId, uid: 7 }, member)
      .map(({ label }) => label)
      .join(" "),
  ).toBe(acts);
});
