import { api, publicApi, ReplyWithExtras } from "../../server/api";
import { cleanUserText } from "../../world/cleanUserText";
import { Refusal } from "../../world/Refusal";
import { numberToSerial, serialToNumber } from "../../world/serials";
import { hasRoomPurview } from "../room/Room";
import { rooms } from "../room/rooms";
import { dispatchStateOf, endDispatch, sendDispatch } from "./dispatch";
import { findService, servicesFor, skillCategories } from "./services";

publicApi("home/all", () => skillCategories);

publicApi("home/listConfig", ({ form }) => {
  const services = servicesFor(form.pid);
  const usual = services.find(({ type }) => type === "online") ?? services[0];
  if (!usual) throw new Refusal("该品类暂无服务");
  return new ReplyWithExtras(services, { cid: usual.cid });
});

publicApi("home/more", () =>
  skillCategories.flatMap(({ data }) =>
    data.map(({ cid, name }) => ({ cid, name, data: servicesFor(cid).map(({ cid, type }) => ({ cid, type })) })),
  ),
);

api("room/send", ({ me, form: { rid, uid: boss, cid: service, push, sex, description } }) => {
  const services = [...new Set([...push.filter(findService), service])];
  return numberToSerial(
    sendDispatch(rooms.find(rid), me, { boss, service, push: services, sex, description: cleanUserText(description, 500) }),
  );
});

api("room/orderEnd", ({ me, form }) => {
  const room = rooms.find(form.rid);
  if (room.list[0]?.uid !== me.uid && !hasRoomPurview(room, me.uid, "admin")) throw new Refusal("你没有权限进行此操作");
  if (!room.order || room.order !== serialToNumber(form.id)) throw new Refusal("派单已经结束");
  endDispatch(room);
});

/** Tells companions whether dispatches are still open. */
api("room/checkOrder", ({ form }) => form.ids.map((id) => ({ id, state: dispatchStateOf(serialToNumber(id)) })));
