/*
 * Serves the animation archives of gifts and mounts over HTTP.
 */
import { httpApp } from "../../server/httpApp";
import { giftArchive } from "./giftArchives";
import { giftCatalog } from "./giftCatalog";

httpApp.get("/storage/static/gift/:file{\\d+\\.zip}", (c) => {
  // `parseInt` stops at the dot: `8.zip` gives 8.
  const good = giftCatalog.get(Number.parseInt(c.req.param("file"), 10));
  if (!good) return c.notFound();
  return c.body(giftArchive(good), 200, { "content-type": "application/zip" });
});
