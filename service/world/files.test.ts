/*
 * Checks when a file without an owner is deleted, and that the upload limit counts per user. The
 * first test sets a temporary folder, which the second goes on using because the store keeps it in
 * module state.
 */
import { mkdtempSync, readdirSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { dropFile, PendingUpload, setFileFolder, storedFile, storeFile } from "./files";
import { openWorld, persistentMap } from "./kept";

test("a picture without an owner is deleted with its last use", async () => {
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  const photos = persistentMap<string, string>("photos");
  await openWorld(folder);
  setFileFolder(join(folder, "files"));
  const path = "upload/shared.webp";
  await storeFile(path, "image/webp", new Uint8Array(1), undefined as never); // no owner, as in data of older versions
  photos.set("ann", path).set("ben", path);
  const removes = async (name: string, uid: number) => {
    photos.delete(name);
    dropFile(path, uid);
    // Lets the check that `dropFile` put off with `afterCommit` run before the lookup.
    await Promise.resolve();
    return storedFile(path) === undefined;
  };
  // The elements are evaluated in order, so the folder is read after both removals.
  expect([await removes("ann", 1), await removes("ben", 2), readdirSync(join(folder, "files"))]).toEqual([false, true, []]);
});

test("a user who uploads too much is refused, and others can still upload", async () => {
  // A bare `length` is enough: 3e9 exceeds the limit of 2 ** 31, about 2.15e9, and the refusal
  // comes before the piece is hashed or written.
  const film = (by: number, bytes: number) => new PendingUpload(by).take([{ length: bytes }] as never);
  await expect(film(1, 3e9)).rejects.toThrow("请明天再试");
  await storeFile("upload/other.webp", "image/webp", new Uint8Array(1), 2);
  expect(storedFile("upload/other.webp")).toBeDefined();
});
