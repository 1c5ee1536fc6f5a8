/*
 * Makes the requests behind the dispatch pages and turns the replies into typed values. Categories
 * come first, then the services of one category, and the groups for the push sheet; the last call
 * sends the finished order. Each loader takes a signal, so that its request can end with the page.
 */
import type { RequestFields } from "../../../../wire/requestSchema";
import { serviceTypes } from "../../../../wire/roomManage";
import { oneOf, toInt, toItems, toSerial, toText } from "../../../base/read";
import { ask, askReply } from "../../../base/requests/ask";

export const loadServiceGroups = async (signal: AbortSignal) =>
  toItems(await ask("home/all", { signal }), ({ name, data }) => ({
    name: toText(name),
    categories: toItems(data, ({ cid, name, icon }) => ({ cid: toInt(cid), name: toText(name), icon: toText(icon) })),
  }));
/**
 * The types follow from what the loaders return, so a field changed there changes here too.
 */
export type CategoryGroup = Awaited<ReturnType<typeof loadServiceGroups>>[number];
export type Category = CategoryGroup["categories"][number];

/** Loads the services that can be ordered in a category, and the default one. */
export async function loadServices(pid: number, signal: AbortSignal) {
  // The pid is the chosen category's cid. In the reply, the cid beside the data names the default
  // service.
  const { data, cid } = await askReply("home/listConfig/", { query: { pid }, signal });
  const services = toItems(data, ({ cid, name, type }) => ({ id: toInt(cid), name: toText(name), type: toText(type) }));
  // The default is undefined if its id is not among the services; the model then shows a message
  // and sets none.
  return { services, usual: services.find(({ id }) => id === toInt(cid)) };
}
export type DispatchService = Awaited<ReturnType<typeof loadServices>>["services"][number];

/** All services that companions offer, in groups. */
export const loadPushGroups = async (signal: AbortSignal) =>
  toItems(await ask("home/more", { signal }), ({ name, data }) => ({
    name: toText(name),
    services: toItems(data, ({ cid, type }) => ({ id: toInt(cid), type: oneOf(serviceTypes, type) })),
  }));
export type PushGroup = Awaited<ReturnType<typeof loadPushGroups>>[number];

/** Returns the order's id. */
export const sendDispatch = async (order: RequestFields["room/send"]) => toSerial(await ask("room/send", { form: order }));
