import react from "@vitejs/plugin-react";
import type { Plugin, PluginOption } from "vite";

/** Hot reload in the development server: an edited view or style is replaced in the open page. */
export function hotReload(): PluginOption {
  const isWatched: Plugin["apply"] = ({ server }, { command }) => command === "serve" && server?.watch !== null;
  const own: Plugin = {
    name: "hot",
    transformIndexHtml: () => [
      // screens also export `open`, which React Refresh would otherwise treat as a reason for a full reload
      { tag: "script", children: 'window.__getReactRefreshIgnoredExports = () => ["open"]', injectTo: "head-prepend" },
    ],
    hotUpdate({ file }) {
      if (this.environment.name !== "client" || !file.endsWith(".ts")) return;
      this.environment.hot.send({ type: "full-reload" }); // an open model would keep its old code
      return [];
    },
  };
  return [...react(), own].map((plugin) => ({ ...(plugin as Plugin), apply: isWatched }));
}
