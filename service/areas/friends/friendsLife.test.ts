/*
 * Checks which messages a simulated friend answers, in what order, and that malformed extras cause
 * no errors. Replies are collected through messageLog.onSent while the bot schedule runs.
 */
import { expect, test, vi } from "vitest";
import { accounts } from "../../world/accounts";
import { messageLog } from "../chat/messageLog";
import { sendMessage } from "../chat/messages";
import { truthQuestions } from "../chat/truthQuestions";
import "../../world/simulatedPeople";
import { runBotsFor } from "../../world/botSchedule";
import "./friendsLife";

test("a simulated friend replies to the last or most urgent text, and to each card that needs a response, whatever was written after it", async () => {
  const ann = accounts.create({ name: "阿柚" });
  const friend = [...accounts.all.values()].find(({ simulated }) => simulated)?.uid ?? 0;
  const answers: string[] = [];
  messageLog.onSent(({ from, content }) => from === friend && answers.push(content.content ?? ""));
  truthQuestions.ask(ann.uid, friend, "true_word_normal"); // ann's phone never got this question, as the response was lost
  // A question that never reached the chat does not block a new one. Once this one is sent, asking
  // again gives nothing until the friend has answered.
  const question = truthQuestions.ask(ann.uid, friend, "true_word_normal");
  sendMessage(ann.uid, friend, { content: question?.content ?? "", extra: JSON.stringify(question) });
  expect(truthQuestions.ask(ann.uid, friend, "true_word_normal")).toBeUndefined();
  for (const words of ["快选", "谢谢"]) sendMessage(ann.uid, friend, words);
  await runBotsFor(15_000);
  // The card gets its own answer although two texts follow it, and those two share one reply,
  // which fits the last.
  expect(answers.slice(-2)).toEqual([expect.stringMatching(/^[A-D]\./), expect.stringMatching(/客气|不用谢/)]);
  expect(truthQuestions.ask(ann.uid, friend, "true_word_normal")).toBeDefined();
  for (const words of ["我分手了", "我不想活了", "算了 你忙吧"]) sendMessage(ann.uid, friend, words);
  await runBotsFor(15_000);
  // The earlier thanks reply is still second to last, so three texts brought exactly one new
  // reply, chosen for the middle one.
  expect(answers.slice(-2)).toEqual([expect.stringMatching(/客气|不用谢/), expect.stringContaining("12356")]);

  const complaints = vi.spyOn(console, "error");
  // "constructor" is a name that plain objects inherit, and the other extras put objects where
  // strings are expected.
  const forged = ['{"type":"constructor"}', '{"type":{"toString":1}}', '{"icon":{"toString":1}}', '{"answer1":{"toString":1}}'];
  for (const extra of forged) {
    sendMessage(ann.uid, friend, { type: "image", content: "", extra });
    await runBotsFor(15_000);
  }
  expect([complaints.mock.calls, answers.every(Boolean)]).toEqual([[], true]);
});
