/*
 * Checks that closing a suggestion moves the model on to the next one, whichever of the two key
 * formats holds the time.
 */
import { expect, test } from "vitest";
import { Config, type ConfigKey } from "../../base/phone/Config";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { SuggestionsModel } from "./SuggestionsModel";

test("a closed suggestion stays closed on this phone, also if it was stored in the older format", async () => {
  await Config.init();
  Util.isVerify = false;
  await Session.setValues({ uid: 7, token: "seven" });
  const offers = new SuggestionsModel({ uid: 5, follows: false, guards: false }, new AbortController().signal);
  expect(offers.offer).toBe("Friend");
  // The older key names the user, 7, before the peer, 5. The model reads it if the newer key has
  // no time.
  await Config.set("UserRelaction.Friend.7.5" as ConfigKey, `${Date.now()}`);
  expect(offers.offer).toBe("Gift");
  await offers.close("Gift");
  // `close` writes the newer key, which contains just the peer's id.
  expect([offers.offer, Config.getInt("UserRelaction.Gift.5" as ConfigKey) > 0]).toEqual([undefined, true]);
});
