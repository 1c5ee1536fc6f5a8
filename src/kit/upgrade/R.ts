/*
 * Holds the strings that the update dialog, the download page and its model show.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    there_is_new_version: "发现新版本",
    go_official_website: "去官网",
    update_now: "立即更新",
    update_tips: "升级提示",
    download_error_check_storage: "下载失败，请检查网络并确保有足够的存储空间",
    the_download_progress: "当前下载进度",
  },
});
