import { expect, test } from "vitest";
import { FormModel } from "./FormModel";

const saved: string[] = [];
const form = (text: string, allowEmpty: boolean) => {
  const model = new FormModel({ value: "阿柚", allowEmpty }, (text) => saved.push(text));
  model.change(text);
  return model;
};

test.each([
  ["阿柚", true, false],
  ["阿柚酱", false, true],
  ["", true, true],
  ["  ", false, false],
  ["\u200b", false, false],
])("a name that becomes '%s' (empty allowed: %s) can be saved: %s", (text, allowEmpty, can) => {
  expect(form(text, allowEmpty).canSave).toBe(can);
});

test("the button saves without the blanks around it, the keyboard's key as it was typed", () => {
  form(" 小兔 ", true).save();
  form(" 小兔 ", true).send();
  form("  ", false).send();
  expect(saved).toEqual(["小兔", " 小兔 "]);
});
