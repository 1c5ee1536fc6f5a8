/*
 * Holds the strings of the consent dialog and of its refusal prompt.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    base_warm_prompt: "温馨提示",
    you_need_to_agree_user_privacy: "你需要同意《用户协议及隐私政策》才能继续使用我们的产品及服务。",
    base_dont_agree: "不同意",
    base_agree: "同意",
  },
});
