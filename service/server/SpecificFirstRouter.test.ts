/*
 * Registers paths from general to specific, the reverse of the order in which they must win, and
 * expects the path at each position to answer the request at the same position.
 */
import { Hono } from "hono";
import { expect, test } from "vitest";
import { SpecificFirstRouter } from "./SpecificFirstRouter";

test("a specific path wins over a general one in any order, and a second equal path is refused", async () => {
  const http = new Hono({ router: new SpecificFirstRouter() });
  const paths = ["*", "/files/:path{.+}", "/files/gift/:name", "/files/gift/:file{\\d+\\.zip}", "/files/gift/1.zip"];
  for (const path of paths) http.get(path, (c) => c.text(path));
  http.use("/files/secret/*", async (c) => c.text("nobody"));
  // `:other` and `:name` rank alike, so their forms are equal. This must precede the first
  // request, after which `add` fails with a different message.
  expect(() => http.get("/files/gift/:other", (c) => c.text(""))).toThrow("Two handlers");

  const asked = ["/", "/files/a/b", "/files/gift/a", "/files/gift/2.zip", "/files/gift/1.zip", "/files/secret/a"];
  const answers = await Promise.all(asked.map(async (path) => (await http.request(path)).text()));
  expect(answers).toEqual([...paths, "nobody"]);
});
