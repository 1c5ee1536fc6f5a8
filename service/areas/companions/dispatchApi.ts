import { api, openApi, Reply } from "../../server/api";
import { Refusal } from "../../world/Refusal";
import { isAtLeast } from "../room/Room";
import { rooms } from "../room/rooms";
import { end, send, stateOf } from "./dispatch";
import { categories, findService, servicesFor } from "./services";

openApi("home/all", () => categories);

openApi("home/listConfig", ({ query }) => {
  const services = servicesFor(Number(query.pid));
  const usual = services.find(({ type }) => type === "online") ?? services[0];
  if (!usual) throw new Refusal("该品类暂无服务");
  return new Reply(services, { cid: usual.cid });
});

openApi("home/more", () =>
  categories.flatMap(({ data }) =>
    data.map(({ cid, name }) => ({ cid, name, data: servicesFor(cid).map(({ cid, type }) => ({ cid, type })) })),
  ),
);

const numbers = (text = "") => text.split(",").map(Number);

api("room/send", ({ me, form }) => {
  const service = Number(form.cid);
  // five chosen ones, and the service itself
  const push = [...new Set([...numbers(form.push).slice(0, 6).filter(findService), service])];
  const sex = Number(form.sex);
  return send(rooms.find(form.rid), me, {
    boss: Number(form.uid),
    service,
    push,
    sex: sex === 1 || sex === 2 ? sex : 0,
    description: (form.description ?? "").slice(0, 500),
  });
});

api("room/orderEnd", ({ me, form }) => {
  const room = rooms.find(form.rid);
  if (room.list[0]?.uid !== me.uid && !isAtLeast(room, me.uid, "admin")) throw new Refusal("你没有权限进行此操作");
  if (!room.order || room.order !== form.id) throw new Refusal("派单已经结束");
  end(room);
});

/** Companions ask before they set out. */
api("room/checkOrder", ({ form }) =>
  numbers(form.ids)
    .slice(0, 100)
    .map((id) => ({ id, state: stateOf(id) })),
);
