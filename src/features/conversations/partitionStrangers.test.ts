import { expect, test } from "vitest";
import { Conversation } from "../../link/im/Conversation";
import { insertStrangersRow, partitionStrangers } from "./partitionStrangers";

const make = (type: string, targetId: number, sentTime: number, isTop = false) =>
  Conversation.fromJson({ type, targetId, sentTime, isTop });
const keys = (list: Conversation[]) => list.map(({ key }) => key);

test("strangers have a list of their own, pinned conversations come first, and the strangers' entry is sorted in among the others", () => {
  const all = [
    make("private", 200000001, 10),
    make("group", 8806, 30),
    make("private", 200000002, 50),
    make("private", 100000014, 20),
    make("private", 200000003, 5, true),
    make("private", 200000004, 40, true),
    make("system", 7, 60),
  ];
  const { known, strangers } = partitionStrangers(all, new Set([200000001, 200000003]));
  expect(keys(known)).toEqual(["private.200000003", "group.8806", "private.100000014", "private.200000001"]);
  expect(keys(strangers)).toEqual(["private.200000004", "private.200000002"]);
  expect(keys(partitionStrangers(all, new Set(), known).strangers)).toEqual(keys(strangers)); // nobody is followed any more
  const places = [make("hi", 0, 25), make("hi", 0, 1), make("hi", 0, 6, true)].map((hi) =>
    keys(insertStrangersRow(hi, known)).indexOf("hi.0"),
  );
  expect(places).toEqual([2, 4, 0]);
});
