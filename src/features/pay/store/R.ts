/*
 * Holds the texts for buying in the phone's store: progress, the question before buying again, and
 * errors, whose names begin with `E_`. It has no pictures of its own.
 */
import { Resources } from "../../../base/R";

export const R = new Resources({
  strings: {
    string_loading: "请求中...",
    sync_apple_data_failed_retry: "同步苹果支付数据失败，请重试",
    recovering_buy: "正在恢复购买...",
    bought_before: "上次购买的已到账，这次没有扣款",
    not_credited: "上次的购买还没有到账，再买会另外扣款。要继续购买吗？",
    is_exchanging: "兑换中...",
    pay_would_delay_wait: "支付可能会有延迟，请稍等...",
    product_id_empty: "商品Id不能为空",

    E_UNKNOWN: "未知错误，请重试",
    E_SERVICE_ERROR: "您的设备未被允许购买",
    E_USER_ERROR: "支付失败，请确认密码是否正确",
    E_ITEM_UNAVAILABLE: "商品不存在",
    E_REMOTE_ERROR: "服务器异常，请重试",
    E_NETWORK_ERROR: "网络连接错误，请重试",
  },
  pictures: {},
});
