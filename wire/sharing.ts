/** An invitation as another app shows it. */
export interface ShareParams {
  /** 1: a web page. */
  share: number;
  share_title: string;
  share_url: string;
  share_desc: string;
  share_icon: string;
}

declare module "./replies" {
  interface Replies {
    "cloud/shareparams": ShareParams;
  }
}
