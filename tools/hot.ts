import react from "@vitejs/plugin-react";
import type { Plugin, PluginOption } from "vite";

/** While the sources are served: an edited view or style takes its place in the open page. */
export function hot(): PluginOption {
  const isWatched: Plugin["apply"] = ({ server }, { command }) => command === "serve" && server?.watch !== null;
  const own: Plugin = {
    name: "hot",
    transformIndexHtml: () => [
      // screens export `open` beside their view, which alone would forbid the exchange
      { tag: "script", children: 'window.__getReactRefreshIgnoredExports = () => ["open"]', injectTo: "head-prepend" },
    ],
    hotUpdate({ file }) {
      if (this.environment.name !== "client" || !file.endsWith(".ts")) return;
      this.environment.hot.send({ type: "full-reload" }); // an open model would go on with its old code
      return [];
    },
  };
  return [...react(), own].map((plugin) => ({ ...(plugin as Plugin), apply: isWatched }));
}
