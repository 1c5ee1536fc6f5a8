import type { Page } from "@playwright/test";
import { expect, type Person, type Service } from "../journey";
import type { Phone } from "../link/phone";

declare const phone: Phone;

/** Opens the app for a person whose microphone hears a tone of its own. */
export async function openPhone(one: Person, script: string, pitch: number, path = "/") {
  const page = await one.open();
  await expect(page.getByRole("tab").first()).toBeVisible();
  await page.context().addInitScript({ content: script });
  await page.goto(`${one.service.address}${path}${path.includes("?") ? "&" : "?"}gallery`);
  await page.evaluate((pitch) => phone.setMicrophone(pitch), pitch);
  await page.waitForFunction(() => "gallery" in globalThis);
  return page;
}

export const expectHearing = (page: Page, pitch: number) =>
  expect.poll(() => page.evaluate((pitch) => phone.hears(pitch), pitch));

export async function openCall(page: Page, { uid }: Person) {
  await page.waitForFunction(() => "gallery" in globalThis);
  await page.evaluate((uid) => void gallery.getManager("chat").openCall(uid), uid);
}

export const openChat = (page: Page, { uid }: Person) =>
  page.evaluate((targetId) => void gallery.getManager("chat").openUserChatScreen({ type: "private", targetId, title: "" }), uid);

export const tap = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();

/** Lets the first person speak in the last one's room, then leave its page. Returns their pages. */
export async function talkInRoom(service: Service, script: string, [guest, other, host]: readonly [Person, Person, Person]) {
  const { rid } = await service.call("room", { owner: host.uid, seats: 9 });
  const pages = await Promise.all([
    openPhone(guest, script, 440, `/room/${rid}`),
    openPhone(other, script, 1200),
    openPhone(host, script, 2000, `/room/${rid}`),
  ]);
  await tap(pages[0], "3号麦");
  await expectHearing(pages[2], 440).toBe(true);
  await tap(pages[0], "返回");
  return pages;
}

/** Creates people of whom the first is a friend of all others. */
export async function createFriends<const Names extends string[]>(service: Service, ...names: Names) {
  const people = await Promise.all(names.map((name) => service.person({ name })));
  const [first, ...others] = people;
  for (const { uid } of others) await service.call("relation", { uid: first?.uid ?? 0, act: "befriend", to: uid });
  return people as { [Index in keyof Names]: Person };
}
