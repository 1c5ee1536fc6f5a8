import { expect, test } from "../journey";
import { openRoomSeated } from "./openRoomSeated";

const sensors = ["accelerometer", "linear-acceleration", "gyroscope"] as const;

test("the search for players learns that a seated user holds his phone like one who plays", async ({ service }) => {
  const { page } = await openRoomSeated(service);
  await page.context().grantPermissions(["accelerometer", "gyroscope", "microphone"]);
  const phone = await page.context().newCDPSession(page);
  const metadata = { available: true, minimumFrequency: 1, maximumFrequency: 60 };
  for (const type of sensors) {
    await phone.send("Emulation.setSensorOverrideEnabled", { type, enabled: true, metadata });
    const x = type === "accelerometer" ? -9.8 : 0;
    await phone.send("Emulation.setSensorOverrideReadings", { type, reading: { xyz: { x, y: 0, z: 0 } } });
  }
  const reports: unknown[] = [];
  page.on("request", (request) => request.url().includes("match/report") && reports.push(request.postDataJSON()));
  await page.reload();
  await expect.poll(() => reports).toContainEqual(expect.objectContaining({ play_state: "1" }));
});
