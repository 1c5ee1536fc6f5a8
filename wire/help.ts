/** What the about page says of the house. */
export interface AboutConfig {
  wechat_text: string;
  offical_prefix_text: string;
  offical_url_text: string;
  offical_url_redirect: string;
}

declare module "./replies" {
  interface Replies {
    /** Where visitors of the official site come from. */
    "account/getMix": string;
  }
  interface Beside {
    "account/getMix": { config: AboutConfig };
  }
}
