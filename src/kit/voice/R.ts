/*
 * Defines the texts for recording voice; those of the status are read by position.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    voice_recording: "录音中",
    longest_60_sec: "最长60秒",
    base_record_failed: "录音失败，请确认是否有使用麦克风及存储权限且录音长度不能低于1秒后重试",
  },
  arrays: {
    audio_record_text_array: ["按住录音", "正在录音", "正在处理", "已完成", "出错了"],
  },
});
