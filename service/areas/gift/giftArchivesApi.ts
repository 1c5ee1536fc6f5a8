/*
 * Serves the zip with a thing's animation, found by the id in the file name.
 */
import { http } from "../../server/http";
import { goods } from "../bag/goods";
import { giftArchive } from "./giftArchives";

http.get("/storage/static/gift/:file{\\d+\\.zip}", (c) => {
  // Parsing stops at the dot, so "12.zip" gives 12.
  const good = goods.get(Number.parseInt(c.req.param("file"), 10));
  if (!good) return c.notFound();
  return c.body(giftArchive(good), 200, { "content-type": "application/zip" });
});
