import { createHash } from "node:crypto";
import { registerCommand } from "../../server/control";
import { httpApp } from "../../server/httpApp";

interface Release {
  version_code: string;
  message: string;
  force?: 0 | 1;
  /** The app's id in app stores. */
  package?: string;
}

declare module "../../server/control" {
  interface Commands {
    /** Offers a newer package to all phone apps. Browsers never ask, as they load the newest build. */
    release(args: Release): void;
  }
}

let release: Release | undefined;
const file = new Uint8Array(3_000_000).fill(80); // stands in for a package, and cannot be installed

registerCommand("release", (next) => void (release = next));

httpApp.get("/up./updater/", (c) => {
  if (!release) return c.json({ success: false });
  const md5 = createHash("md5").update(file).digest("hex");
  const url = new URL("/quorin.apk", c.req.url).href;
  return c.json({ success: true, data: { type: "native", url, md5, ...release } });
});

httpApp.get("/up./quorin.apk", (c) => c.body(file, 200, { "content-type": "application/vnd.android.package-archive" }));
