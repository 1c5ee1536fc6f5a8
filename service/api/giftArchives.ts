/*
 * Serves a gift's archive, made from the emoji that belongs to its number.
 */
import { http } from "../server/api";
import { giftArchive } from "../world/giftArchives";

const things: Record<string, string> = { 1: "🌹", 2: "🍭", 5: "💗", 7: "🧸", 11: "👑", 16: "🚀" };

http.get("/storage/static/gift/:file{\\d+\\.zip}", (c) => {
  // `parseInt` stops at the dot, so "16.zip" gives 16.
  const thing = things[Number.parseInt(c.req.param("file"), 10)];
  if (!thing) return c.notFound();
  return c.body(giftArchive(thing), 200, { "content-type": "application/zip" });
});
