import { type SignupField, signupFields } from "../../../../wire/login";
import type { XhrError } from "../../../base/requests/XhrError";

/** Words that refer to each field in an error text, for services that do not name the field. */
const words: Record<SignupField, RegExp> = { inviteCode: /邀请/, icon: /头像|照片|图片/, name: /昵称|名字|名称|敏感词|违规/ };

/** The field on the first page of the profile that the service has refused. */
export const refusedField = ({ message, reply }: XhrError): SignupField | undefined =>
  signupFields.find((field) => field === reply.field) ??
  (Object.keys(words) as SignupField[]).find((field) => words[field].test(message));
