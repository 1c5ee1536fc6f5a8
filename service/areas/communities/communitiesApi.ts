import type { MessageRedpoints } from "../../../wire/news";
import { api } from "../../server/api";
import { relations } from "../../world/relations";
import { groups, namedGroup } from "../chat/groups";

api("fleet/config", ({ me, form }) => {
  const { mark: _, ...family } = namedGroup(Number(form.groupId), me);
  const ok = !groups.isMuted(family.uid, me.uid);
  return { ...family, need_verify: 0, ok, msg: ok ? "" : "你已被禁言", roomId: 0, num: 0 };
});

api("friend/hasMessageRedpointV2", ({ me }): MessageRedpoints => ({ fleet: 0, follow: relations.newFans(me.uid).length }));
