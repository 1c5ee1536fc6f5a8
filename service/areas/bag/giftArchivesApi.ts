import { http } from "../../server/http";
import { giftArchive } from "./giftArchives";
import { goods } from "./goods";

http.get("/storage/static/gift/:file{\\d+\\.zip}", (c) => {
  const good = goods.get(Number.parseInt(c.req.param("file"), 10));
  if (!good) return c.notFound();
  return c.body(giftArchive(good), 200, { "content-type": "application/zip" });
});
