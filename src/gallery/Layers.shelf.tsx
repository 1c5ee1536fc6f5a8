/*
 * Shows what can lie over a page: sheets, dialogs, a waiting layer, toasts, banners and a layer
 * that lets touches through. Sheets and dialogs that ask something return a promise, which `ask`
 * prints at the top. The others are just started by a tap.
 */
import { useState } from "react";
import { Button } from "../kit/controls/Button";
import { ConfirmDialog } from "../kit/dialogs/ConfirmDialog";
import { DialogLoadingController } from "../kit/dialogs/DialogLoadingController";
import { DropDownAlert } from "../kit/dialogs/DropDownAlert";
import { displayModalBottomSheet } from "../kit/dialogs/overlay";
import { RadioBottomSheet } from "../kit/dialogs/RadioBottomSheet";
import { Toast } from "../kit/dialogs/Toast";
import { overlays } from "../toolkit/overlays";
import { sleep } from "../toolkit/timers";

export const title = "弹窗与提示";

/**
 * Kept outside `Show`, so that drawing again does not make a second controller while the first is
 * showing.
 */
const loading = new DialogLoadingController();
const times = ["10分钟", "1小时", "1天", "7天", "永久"].map((label, index) => ({ label, seconds: 600 * 6 ** index }));
/**
 * Each word serves as the banner's style and as the label of the button that shows it.
 */
const styles = ["info", "warn", "error", "success", "notice"] as const;

const night = () => (
  <div style={{ padding: 24 }}>
    周围还亮着<p style={{ color: "var(--text-2)" }}>房间里的面板都在夜色上</p>
  </div>
);

/** Shows a layer over the whole screen for three seconds, which lets touches through. */
function fly() {
  // `close` belongs to this call, so a second tap within the three seconds gets a layer and a
  // timer of its own.
  const close = overlays.show(
    "float",
    <div style={{ position: "absolute", inset: 0, pointerEvents: "none", background: "#ff498133" }} data-flies />,
  );
  // Nothing waits for this promise: `fly` returns at once and the layer goes by itself.
  void sleep(3000).then(close);
}

export function Show() {
  const [answer, setAnswer] = useState<unknown>("");
  // Prints any answer as JSON, so that false, null and a text can be told apart. An undefined
  // answer has no JSON and gets the words for no choice.
  const ask = (question: PromiseLike<unknown>) => question.then((answer) => setAnswer(JSON.stringify(answer) ?? "没有选择"));
  // The second sheet repeats the five options three times, to show how fifteen fit. The waiting
  // layer is given the work as a function, so the work starts inside `showWhile` and not before
  // it. The toast stays for a minute, which leaves time to look at it.
  return (
    <>
      <figure role="log">{`${answer}`}</figure>
      <h2>选择</h2>
      <figure>
        <Button onTap={() => ask(RadioBottomSheet.show(times, { title: "踢出房间多久？" }))}>踢出房间</Button>
        <Button
          onTap={() =>
            ask(RadioBottomSheet.show([...times, ...times, ...times], { title: "晚安少年\n我在晚风电台等你", showCancel: false }))
          }
        >
          很多选项
        </Button>
      </figure>
      <h2>夜色、飞过的东西</h2>
      <figure>
        <Button onTap={() => displayModalBottomSheet({ veil: false, ground: "night", builder: night })}>夜色</Button>
        <Button onTap={fly}>飞过</Button>
      </figure>
      <h2>确认</h2>
      <figure>
        <Button onTap={() => ask(ConfirmDialog.show({ title: "提示", text: "提现需绑定本人手机号" }))}>提现</Button>
        <Button onTap={() => ask(ConfirmDialog.show({ text: "当前正在游戏中，退出后只能通过好友跟房回到游戏，确认退出？" }))}>
          退出游戏
        </Button>
        <Button onTap={() => ask(ConfirmDialog.show({ title: "视频上传成功", positive: "知道了", negative: false }))}>
          告知
        </Button>
      </figure>
      <h2>等待</h2>
      <figure>
        <Button onTap={() => loading.showWhile("请求中...", () => sleep(2000))}>请求</Button>
      </figure>
      <h2>提示</h2>
      <figure>
        <Button kind="plain" onTap={() => Toast.show("拉黑后无法聊天", { duration: 60_000 })}>
          拉黑
        </Button>
      </figure>
      <h2>横幅</h2>
      <figure>
        {styles.map((style) => (
          <Button
            key={style}
            kind="plain"
            onTap={() =>
              DropDownAlert.show(style, "视频上传成功", "视频需要审核通过后，才能被看到！", {
                // A banner reports a tap through a callback, so this goes past `ask` and the text
                // is printed without quotes.
                onClick: () => setAnswer(`点了${style}`),
              })
            }
          >
            {style}
          </Button>
        ))}
      </figure>
    </>
  );
}
