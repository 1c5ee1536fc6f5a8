import sharp from "sharp";
import { expect, test, vi } from "vitest";
import { httpApp } from "../../server/httpApp";
import { createTestUser } from "../../server/testClient";
import { storeFile } from "../../world/files";
import { Refusal } from "../../world/Refusal";
import "./imApi";
import { imTokens } from "./imTokens";

vi.mock("../../world/files", async (load) => ({ ...(await load<object>()), storeFile: vi.fn() }));

test("a file that its sender may only send later gets another status than one that is no picture", async () => {
  const authorization = imTokens.issue(createTestUser().me.uid);
  const send = async (body: BodyInit) =>
    (await httpApp.request("/im/media", { method: "POST", headers: { authorization }, body })).status;
  const picture = await sharp({ create: { width: 8, height: 8, channels: 3, background: "#95d" } })
    .png()
    .toBuffer();
  expect(await send(new Uint8Array(picture))).toBe(200);
  vi.mocked(storeFile).mockRejectedValueOnce(new Refusal("今天上传的文件太多了，请明天再试"));
  expect(await send(new Uint8Array(picture))).toBe(429);
  expect(await send("no picture")).toBe(415);
});
