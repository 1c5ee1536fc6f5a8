import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import "./nearbyApi";

test("distances do not reveal where a user lives", async () => {
  const [ann, ben, foe] = [createTestUser(), createTestUser(), createTestUser()];
  const look = async ({ ask }: typeof foe, longitude: number, latitude: number) => {
    const form = new URLSearchParams({ longitude: `${longitude}`, latitude: `${latitude}` });
    const [part] = (await ask("home/nearby", form)).data as [{ data: { uid: number; position: string }[] }];
    return part.data.filter(({ uid }) => uid !== foe.me.uid).map(({ position }) => position);
  };
  await look(ann, 116.4012, 39.9038);
  await look(ben, 116.3971, 39.8969); // neighbours, some streets away
  for (const [longitude, latitude] of [
    [116.41, 39.91],
    [116.4012, 39.9038],
    [116.3971, 39.8969],
  ] as const) {
    const distances = await look(foe, longitude, latitude);
    expect([distances.length, new Set(distances).size]).toEqual([2, 1]);
  }
});
