/*
 * Holds the messages that the video upload shows from file reading to success.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    read_file_eeror_retry: "文件读取失败，请重试",
    uploading_video_dont_shutdown_phone: "视频开始上传，请不要关闭手机或者把手机切入后台",
    upload_video_succ: "视频上传成功",
    video_need_check_first: "视频需要审核通过后，才能被看到！",
  },
});
