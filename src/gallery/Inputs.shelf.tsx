/*
 * Shows the controls that ask the user for something: voice recording, number and time pickers,
 * form screens, a text area, a centred list and the piece bar. Most of them report to `show`,
 * which prints the answer at the top. The recording and the text area keep their own state,
 * because their values are drawn in place.
 */
import { useState } from "react";
import { imageUrl } from "../base/media/imageUrl";
import { Button } from "../kit/controls/Button";
import { SelectionList } from "../kit/controls/SelectionList";
import { displayModalBottomSheet } from "../kit/dialogs/overlay";
import { openFormScreen } from "../kit/form/openFormScreen";
import { TextArea } from "../kit/form/TextArea";
import { NumPicker } from "../kit/pickers/NumPicker";
import { TimePicker } from "../kit/pickers/TimePicker";
import { PieceBagBar } from "../kit/piece/PieceBagBar";
import type { VoiceClip } from "../kit/voice/AudioRecordModel";
import { recordVoice } from "../kit/voice/recordVoice";

export const title = "选择与输入";

/**
 * The pictures are numbered from 1, so the first game, at index 0, gets `static/gift/1.png`.
 */
const games = ["王者荣耀", "和平精英", "狼人杀", "你画我猜", "谁是卧底", "剧本杀"].map((title, index) => ({
  title,
  icon: imageUrl(`static/gift/${index + 1}.png`),
}));
/**
 * Both piece bars below draw this same data. They differ in that the second also gets a `rid` and
 * stands on a dark ground.
 */
const piece = {
  max_gift_image: "static/gift/17.png",
  maxNum: "3",
  url: "",
  recent_gifts: [{ icon: "avatar/m100000002.webp", name: "北岛听风", cimage: "static/gift/12.png", time_text: "3分钟前" }],
};

export function Show() {
  const [answer, setAnswer] = useState("");
  const [text, setText] = useState("");
  // Undefined until something is recorded; the length, name, size and player appear once there is
  // a clip.
  const [clip, setClip] = useState<VoiceClip>();
  // `JSON.stringify` returns undefined for undefined, which is how an answer without a choice gets
  // its own words. A null would be printed as "null".
  const show = (value: unknown) => setAnswer(JSON.stringify(value) ?? "没有选择");
  // The pickers get `close` from the sheet that holds them and hand their value to `submit`, while
  // a form screen returns a promise of its value. That is why `show` is passed in as a prop in one
  // case and to `then` in the other.
  return (
    <>
      <p role="log">{answer}</p>
      <h2>语音</h2>
      <figure>
        <Button onTap={async () => setClip(await recordVoice())}>录音</Button>
        {clip && `${clip.seconds}秒，${clip.file.name}，${clip.file.size}字节`}
      </figure>
      <figure>
        {clip && (
          // biome-ignore lint/a11y/useMediaCaption: a new recording has no captions
          <audio controls src={URL.createObjectURL(clip.file)} />
        )}
      </figure>
      <h2>订单</h2>
      <figure>
        <Button
          onTap={() =>
            displayModalBottomSheet({ builder: (close) => <NumPicker count={5} unit="小时" close={close} submit={show} /> })
          }
        >
          数量
        </Button>
        <Button
          onTap={() => displayModalBottomSheet({ builder: (close) => <TimePicker time={0} close={close} submit={show} /> })}
        >
          时间
        </Button>
      </figure>
      <h2>一个文本</h2>
      <figure>
        <Button onTap={() => openFormScreen({ title: "昵称", value: "阿柚", maxLength: 12, tip: "最多12个字" }).then(show)}>
          昵称
        </Button>
        <Button onTap={() => openFormScreen({ title: "签名", type: "textArea", placeholder: "介绍一下自己" }).then(show)}>
          签名
        </Button>
      </figure>
      <TextArea value={text} onChange={setText} most={50} hint="亲，大神的服务如何？" />
      <h2>居中的选择</h2>
      <div style={{ height: "5rem" }}>
        <SelectionList items={games} leadingInset={18} trailingInset={18} spacing={12} onSelectionChanged={show} />
      </div>
      <h2>碎片合成</h2>
      <PieceBagBar config={{ id: 56 }} globalPiece={piece} />
      <div data-ground="night" style={{ background: "#1b1c2b" }}>
        <PieceBagBar rid={7} config={{ id: 56 }} globalPiece={piece} />
      </div>
    </>
  );
}
