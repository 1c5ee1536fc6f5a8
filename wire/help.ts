/** The contact details on the about page. */
export interface AboutConfig {
  wechat_text: string;
  offical_prefix_text: string;
  offical_url_text: string;
  offical_url_redirect: string;
}

declare module "./replies" {
  interface Replies {
    /** The source of the visit, which the link to the official site carries. */
    "account/getMix": string;
  }
  interface ReplyExtras {
    "account/getMix": { config: AboutConfig };
  }
}
