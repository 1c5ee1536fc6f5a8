import { type FirstField, firstFields } from "../../../../wire/login";
import type { XhrError } from "../../../base/requests/XhrError";

/** How a service that names no field speaks of them. */
const words: Record<FirstField, RegExp> = { inviteCode: /邀请/, icon: /头像|照片|图片/, name: /昵称|名字|名称|敏感词|违规/ };

/** Which field of the first page a refused profile is about. */
export const refusedField = ({ message, reply }: XhrError): FirstField | undefined =>
  firstFields.find((field) => field === reply.field) ??
  (Object.keys(words) as FirstField[]).find((field) => words[field].test(message));
