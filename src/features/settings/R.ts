import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    id_title: "身份认证",
    id_notice: "请填写本人真实姓名和身份证号码，身份证绑定成功后无法修改或解绑。身份认证姓名与账户姓名必须一致！",
    id_name: "真实姓名",
    id_name_hint: "请填写你的真实姓名",
    id_number: "身份证号",
    id_number_hint: "请填写你的身份证号码",
    id_next: "下一步",
    id_check: "请检查您的身份认证信息是否是本人真实信息且填写无误?\n姓名：%1 \n身份证号：%2 \n",
    id_leaving: "即将打开支付宝进行认证，请耐心等待",
    id_failed: "认证失败",
    id_done: "身份认证成功",
    id_final: "身份认证成功后无法更改",
    id_alipay: "支付宝验证",
  },
  pictures,
});
