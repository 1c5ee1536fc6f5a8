/*
 * Holds the texts and pictures of the dialog about binding and identity, and the toasts that
 * follow a binding.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

/**
 * The first text serves twice: in the dialog and as the note for typing a number.
 */
export const R = new Resources({
  strings: {
    chat_need_bind_phone_first: "根据国家法律要求，需要绑定手机号才能进行聊天、发言、创建群组等互动操作。",
    common_one_key_bind: "本机号码一键绑定",
    bind_by_number: "填写手机号进行绑定",
    encounter_a_problem: "遇到问题 >",
    bind_failed_try_later: "绑定失败，请稍后再试",
    commom_bind_failed: "绑定失败",
    common_bind_succ: "绑定成功",
    account_has_risk: "您的账号存在风险，请先完成身份认证才能进行聊天、发言、创建群组等互动操作。",
    identity_authentication: "身份认证",
    common_contact_service: "联系客服 >",
    advisory_service: "客服(咨询)",
  },
  pictures,
});
