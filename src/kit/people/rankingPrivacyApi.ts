import { ask } from "../../base/requests/ask";

export const setRankingPrivacy = (place: number, hide: boolean) => ask("room/topset", { form: { rid: place, hide, ver: 1 } });
