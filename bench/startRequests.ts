/*
 * Counts the requests of three kinds that the app sends when a new user opens it while 50 rooms
 * exist.
 */
import { inBrowser } from "./tools/inBrowser";

const rooms = 50;

/** The number of requests when the app starts. */
export default inBrowser(async (service) => {
  for (let room = 0; room < rooms; room++) {
    const { uid } = await service.person();
    const { rid } = await service.call("room", { owner: uid, name: `小屋${room}`, type: "king" });
    await service.call("member", { rid, uid, act: "enter" });
  }
  // The page starts at another path, so that the listener is in place before the app sends its
  // first request.
  const page = await service.guest("/nothing.txt");
  const asked: string[] = [];
  page.on("request", (request) => asked.push(new URL(request.url()).pathname));
  await page.goto(`${service.address}/?as=${await service.call("ticket", { uid: (await service.person()).uid })}`);
  await page.getByText(`小屋${rooms - 1}`).waitFor();
  // Requests that come late, after the last room is listed, count as well.
  await page.waitForTimeout(10_000);
  // Matches a part of the path. The query was already cut off by `pathname`.
  const count = (part: string) => asked.filter((path) => path.includes(part)).length;
  return [
    { name: `faces for ${rooms} rooms, of which six can be seen`, value: count("/avatar/"), unit: "", limit: 12 },
    { name: "questions for whom the user knows", value: count("friend/familiar"), unit: "", limit: 1 },
    { name: "questions for his account", value: count("account/sync"), unit: "", limit: 1 },
  ];
});
