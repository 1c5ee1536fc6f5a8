/*
 * Answers the app's requests about money packets and family envelopes, and registers two commands
 * that send and open envelopes on behalf of a given user. The handlers turn serials into ids and
 * let requirePacket or requireEnvelope refuse first, so the rest can read the fields without
 * checks of its own. The app and the share command both take shares through takeShare and so
 * follow the same rules.
 */
import type { EnvelopeGreeting } from "../../../wire/envelopes";
import { api, ReplyWithExtras } from "../../server/api";
import { registerCommand } from "../../server/control";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { Refusal } from "../../world/Refusal";
import { numberToSerial, serialToNumber } from "../../world/serials";
import { dateAndTime } from "../../world/times";
import { groups } from "../chat/groups";
import { packetReturnTime, requirePacket } from "../pay/packets";
import { payFromPurse } from "../pay/purse";
import { quotePurchase } from "../pay/sales";
import {
  type Envelope,
  maySeeShares,
  noShareReasonFor,
  requireEnvelope,
  shareOf,
  takeShare,
  unclaimedEnvelopes,
} from "./envelopes";

/**
 * An unknown uid gives an empty name and icon instead of an error, so one absent account cannot
 * stop a whole list of shares.
 */
const faceOf = (uid: number) => {
  const { name = "", icon = "" } = accounts.get(uid) ?? {};
  return { uid, name, icon };
};

api("money/info", ({ me, form }) => {
  const { id, from, to, money, waits, status } = requirePacket(me, serialToNumber(form.id));
  // The profile shows the other side: the sender sees the recipient, and the recipient sees the
  // sender. The reply's uid stays the sender's in both cases.
  const { name, icon } = faceOf(me.uid === from ? to : from);
  return {
    id: numberToSerial(id),
    uid: from,
    profile: { name, icon },
    money,
    confirm: Number(waits),
    status,
    until: packetReturnTime(id),
  };
});

api("fleet/packageConfig", ({ me, form }) => {
  const family = groups.get(form.groupId);
  if (!family || !groups.member(family.id, me.uid)) throw new Refusal("你不在这个家族");
  return { num: groups.size(family.id), profile: { name: family.name, icon: family.icon } };
});

const giverOf = ({ from, wish }: Envelope): EnvelopeGreeting => ({ sender: faceOf(from), description: wish });

api("fleet/packageQuery", ({ me, form }) => {
  const envelope = requireEnvelope(me, serialToNumber(form.packageId));
  const closed = noShareReasonFor(envelope, me);
  const otherwise = maySeeShares(envelope, me) ? "no" : "error"; // former members may not see the shares
  // The user's own share comes first, so he gets "result" even while others can still take shares.
  // If he has none and the envelope is closed to him, a current member gets "no" and a former one
  // "error".
  const display = shareOf(envelope, me) !== undefined ? "result" : closed ? otherwise : "open";
  // Without a reason against a share, the message carries the plain id, the value that
  // fleet/packageOpen reads from `ptoken`.
  return new ReplyWithExtras(giverOf(envelope), { display, message: closed ?? `${envelope.id}` });
});

// `ptoken` is only the envelope's id. The login tells which user takes a share.
api("fleet/packageOpen", ({ me, form }) => takeShare(me, Number(form.ptoken)));

/** Leaves out the date if it is today. */
const whenInWords = (time: number) => dateAndTime(time).replace(dateAndTime(now()).slice(0, 6), "");

api("fleet/packageResult", ({ me, form }) => {
  const envelope = requireEnvelope(me, serialToNumber(form.packageId));
  // requireEnvelope also admits users who merely saw the envelope in their chat, so the shares
  // need this stricter check.
  if (!maySeeShares(envelope, me)) throw new Refusal("你已不在这个家族");
  const { taken, total, money } = envelope;
  // The 0 in Math.max covers an envelope nobody has opened, which would otherwise give -Infinity.
  // With 300 and 150 cents taken, num is 2 and max is 300.
  return new ReplyWithExtras(
    taken.map((share) => ({ ...faceOf(share.uid), money: share.money, dateline_message: whenInWords(share.at) })),
    {
      package: { ...giverOf(envelope), num: taken.length, total, money },
      max: Math.max(0, ...taken.map((share) => share.money)),
      history: shareOf(envelope, me) ?? 0,
    },
  );
});

declare module "../../server/control" {
  interface Commands {
    /** Sends a user's envelope to his family. */
    envelope(args: { from: number; groupId: number; total: number; money: number }): number;
    /** Lets a user open an envelope. Returns the shares that are taken. */
    share(args: { uid: number; id: number }): Envelope["taken"];
  }
}

registerCommand("envelope", ({ from, ...wish }) => {
  const giver = accounts.find(from);
  payFromPurse(giver, quotePurchase("group-package", giver, wish));
  // The id is read from the end of the open envelopes, so this relies on the purchase having
  // created the envelope by now and on the map keeping insertion order.
  return unclaimedEnvelopes().at(-1)?.id ?? 0;
});
registerCommand("share", ({ uid, id }) => {
  const who = accounts.find(uid);
  if (!noShareReasonFor(requireEnvelope(who, id), who)) takeShare(who, id);
  // Looks the envelope up again, as takeShare replaces the `taken` array and moves an emptied
  // envelope out of the open ones.
  return requireEnvelope(who, id).taken;
});
