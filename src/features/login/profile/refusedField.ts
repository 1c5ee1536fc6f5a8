import { type FirstField, firstFields } from "../../../../wire/login";
import type { XhrError } from "../../../base/requests/XhrError";

/** Of a refusal that names no field: what speaks of a later step, or of the moment, is not about the first page. */
const others = /生日|出生|年龄|岁|日期|性别|稍后|稍候|频繁|繁忙|异常|服务器/;

/** Which field of the first page a refused profile is about. */
export function refusedField({ message, reply }: XhrError): FirstField | undefined {
  const named = firstFields.find((field) => field === reply.field);
  if (named || !message || others.test(message)) return named;
  if (message.includes("邀请")) return "inviteCode";
  return /头像|照片|图片/.test(message) ? "icon" : "name";
}
