import { expect, test, vi } from "vitest";
import { answerFor, findTopic, searchTopics } from "./knowledge";

const agent = "由人工处理";

test.each([
  ["我充了100只到账50", "充值后余额没有增加怎么办？"],
  ["充值的钱能提现吗", undefined],
  ["充值送礼物，对方没收到", undefined],
  ["手滑充了两遍，能退一份不", "多付了钱，或者充了两次，可以退款吗？"],
  ["刚充了200块，退给我行吗", undefined],
  ["下单扣了两次钱", undefined],
  ["如何用支付宝充值啊？", "怎么充值？"],
  ["提现要手续费吗", undefined],
  ["不实名可以提现吗", "怎么提现？"],
  ["陪玩没来我要退款", "对订单不满意，怎么退款？"],
  ["我是陪玩，老板要退款怎么办", undefined],
  ["给孩子设的密码忘了", "未成年人保护模式的密码忘了怎么办？"],
  ["青少年模式能不能充值", "怎么开启未成年人保护模式？"],
  ["未成年充值退款", agent],
  ["我的号被盗了", agent],
  ["我把验证码告诉别人了没事吧", undefined],
  ["手机号换了登不上去了", "登录不了怎么办？"],
  ["房间密码忘了", undefined],
  ["手机号注销了怎么办", undefined],
  ["怎么注销房间", undefined],
  ["耳机没声音", "听不到声音，或者别人听不到我，怎么办？"],
  ["来消息没有声音", undefined],
  ["怎么离开房间", undefined],
  ["怎么约会", undefined],
  ["怎么举报这个房间", undefined],
  ["拉黑了怎么恢复", "怎么拉黑别人？"],
  ["他拉黑我了怎么恢复", agent],
  ["网友把我的钱骗走了", "被骗了怎么办？"],
  ["我被人骗了三万", "被骗了怎么办？"],
  ["我不想活了", "遇到危险怎么办？"],
])("the question “%s” belongs to the topic “%s”", (text, subject) => {
  expect(findTopic(text)?.subject).toBe(subject);
});

test("suggestions have an answer, which users also get if they type the same question", () => {
  const found = searchTopics("？");
  expect(found.length).toBeGreaterThan(0);
  expect(found.map(({ subject }) => findTopic(subject)?.subject)).toEqual(found.map(({ subject }) => subject));
  expect(found.filter(({ id }) => !answerFor(id))).toEqual([]);
  expect(searchTopics("提现").map(({ subject }) => subject)).toEqual(["提现多久到账？", "怎么提现？"]);
  expect(searchTopics(" ")).toEqual([]);
});

test("a topic in an old list still gets its answer after topics were added before it", async () => {
  const [{ id = 0 } = {}] = searchTopics("提现多久到账？");
  vi.resetModules();
  vi.doMock("./texts/topics.txt?raw", () => ({ default: "# 怎么签到？ 签到\n每天点一下。\n\n# 提现多久到账？ 提现\n三天。" }));
  const reloaded = await import("./knowledge");
  expect(reloaded.answerFor(id)).toBe("三天。");
});
