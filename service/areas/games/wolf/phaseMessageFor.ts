/*
 * Builds the message that one user gets about the running phase, so that he learns just what his
 * seat and role allow. `phaseMessageFor` finds his phase, seat and open role, then runs the
 * matching entry of a table of builders. Those builders take their choices from `targetsByRole`
 * and the vote result from `votesOf`. Everything here only reads the game's state. Seats go out as
 * positions along with the uid of whoever sits there.
 */
import type { RoomOperation } from "../../../../wire/room";
import type { WolfPhase, WolfPlayer, WolfRole, WolfWinner } from "../../../../wire/wolf";
import { toOrderedObject } from "../../room/toOrderedObject";
import { roleOffers, type Winner } from "./roles";
import type { Wolf } from "./Wolf";

/** The seats that each role may choose now. */
export const targetsByRole = {
  // With `lastGuarded` at -1 no seat is filtered out, so all the living are offered.
  guard: ({ living, state }: Wolf) => living.filter((seat) => seat !== state.lastGuarded),
  seer: ({ living, state }: Wolf) => living.filter((seat) => state.roles[seat] !== "seer"),
  wolf: ({ living, state }: Wolf) => living.filter((seat) => state.roles[seat] !== "wolf"),
  witch: ({ living, state }: Wolf) => living.filter((seat) => state.roles[seat] !== "witch"),
  hunter: ({ living }: Wolf) => living,
  // In a runoff only the tied seats in `equals` can be chosen, and a tied player still cannot vote
  // for himself.
  voter: ({ living, state }: Wolf, voter: number) =>
    (state.equals.length ? state.equals : living).filter((seat) => seat !== voter),
};

/** The voters of each player, by uid. Those who did not vote are listed last, at -1. */
export function votesOf({ state, living }: Wolf) {
  const { votes, players, fallen } = state;
  const uid = (seat: number) => players[seat] ?? 0;
  const rows = new Map<number, string[]>();
  // Voters are grouped under the uid of their target: votes [[0, 2], [1, 2]] give one row, with
  // the uid of seat 2 as key and the uids of seats 0 and 1 as values.
  for (const [voter, target] of votes) rows.set(uid(target), [...(rows.get(uid(target)) ?? []), `${uid(voter)}`]);
  // The fallen count as possible voters too, and the Set keeps a seat that is in both lists from
  // being listed twice.
  const silent = [...new Set([...living, ...fallen])].filter((seat) => !votes.some(([voter]) => voter === seat));
  if (silent.length)
    rows.set(
      -1,
      silent.sort((one, other) => one - other).map((seat) => `${uid(seat)}`),
    );
  return toOrderedObject([...rows]);
}

/**
 * The message about the running phase for one user. None once he has acted, so that he cannot act twice. `isBack`: after a
 * reconnect.
 */
export function phaseMessageFor(wolf: Wolf, uid: number, isBack = false): RoomOperation | undefined {
  const { state, living } = wolf;
  const { players, roles, bids, won, night, done, fallen } = state;
  const phase = wolf.phaseFor(uid);
  const seat = wolf.seatOf(uid);
  // Undefined for onlookers, the dead and those in `done`, so each check of `own` below also
  // checks that he may still act.
  const own = living.includes(seat) && !done.includes(seat) ? roles[seat] : undefined;
  const playerAt = (position: number, role: WolfRole | "none" = "none"): WolfPlayer => ({
    position,
    role,
    origin: `${players[position]}`,
  });
  const offer = (seats: readonly number[]) => seats.map((position) => playerAt(position));
  // Becomes `false` unless this user is the hunter with a shot left, and spreading `false` adds
  // nothing to a message.
  const shoots = seat >= 0 && seat === state.hunter && state.shot < 0 && { gunList: offer(targetsByRole.hunter(wolf)) };

  const act = () => {
    if (own === "guard") return { data: { data: { guard: offer(targetsByRole.guard(wolf)) } } };
    if (own === "seer") return { data: { data: { seer: offer(targetsByRole.seer(wolf)) } } };
    const seen = state.seen[state.count];
    // A seer who has checked somebody is in `done`, so `own` is empty and his role is read from
    // `roles`. After a reconnect he gets tonight's result again instead of a new choice.
    if (isBack && roles[seat] === "seer" && seen !== undefined) return { data: { seen: { position: seen, role: roles[seen] } } };
    if (own !== "wolf") return undefined;
    const pack = living.filter((position) => roles[position] === "wolf").map((position) => playerAt(position, "wolf"));
    const hunt = { data: { wolf: { targetList: offer(targetsByRole.wolf(wolf)), selfList: pack } } };
    const wolfTarget = night.kills.map(([by, target]) => ({ ...playerAt(by, "wolf"), target: `${players[target]}` }));
    if (phase === "nightAction") return { data: hunt };
    // The targets were sent in `nightAction`, so here they are repeated only for a wolf who has
    // reconnected.
    return { data: { ...(isBack && hunt), wolfTarget } };
  };

  // The entries are functions, so that only the running phase's message is computed.
  const news: Record<WolfPhase, () => object | undefined> = {
    wait: () => undefined,
    getRole: () => (seat >= 0 && !bids.some(([by]) => by === seat) ? { data: { roles: roleOffers(state.mode) } } : undefined),
    publishRole() {
      if (seat < 0) return undefined;
      // Empty for a player who made no bid; otherwise 1 if he got the role he wanted and 0 if not.
      const robInfo = bids.some(([by]) => by === seat) ? [{ [uid]: won.includes(seat) ? 1 : 0 }] : [];
      return { data: { roleInfo: { [`${roles[seat]}`]: [`${uid}`] }, robInfo } };
    },
    night: () => ({}),
    nightAction: act,
    nightActionKilling: act,
    nightAntidote() {
      if (own !== "witch" || !state.antidote) return undefined;
      const { victim } = night;
      // Seat 0 is a valid victim, hence the comparison. Without a victim the witch still gets the
      // message, just without `deadInfo`.
      const deadInfo = victim >= 0 && { deadInfo: { position: victim, uid: `${players[victim]}` } };
      return { data: { data: { ...deadInfo, isFirstNight: state.count ? 0 : 1 } } };
    },
    nightPoison() {
      // A witch who has used the antidote tonight is not offered the poison in the same night.
      if (own !== "witch" || !state.poison || night.isSaved) return undefined;
      return { data: { data: { list: offer(targetsByRole.witch(wolf)) } } };
    },
    daytime: () => ({}),
    daytimePublishDead() {
      // Only the hunter himself sees his role here; everyone else gets "none".
      const roleOf = (position: number) => (position === seat && seat === state.hunter ? "hunter" : "none");
      const deadList = fallen.map((position) => ({ position, role: roleOf(position), uid: `${players[position]}` }));
      return { data: { deadList, ...shoots } };
    },
    daytimeGun: () => (isBack && shoots ? { data: shoots } : undefined),
    daytimeLastWords: () => ({ gun: 0 }),
    daytimeDesc: () => ({ gun: 0 }),
    daytimeWolfExplode: () => ({ data: { userInfo: { position: fallen[0], uid: `${players[fallen[0] ?? -1]}` } } }),
    daytimeStartVote: () => ({}),
    daytimeVote: () => (own ? { data: { voteList: offer(targetsByRole.voter(wolf, seat)) } } : undefined),
    daytimeVoteResult: () => ({
      data: { voteResList: votesOf(wolf), liveList: offer([...new Set([...living, ...fallen])]) },
    }),
    daytimePK: () => ({ data: { pkList: offer(state.equals) } }),
    gameEnd: () => ({ data: { win: { good: 2, wolves: 3, draw: 1 }[state.winner ?? "draw"] } }),
    end() {
      const all = players.map((_, position) => ({
        ...playerAt(position, roles[position]),
        isDead: state.dead.includes(position) ? 1 : 0,
      }));
      const camp = { good: all.filter(({ role }) => role !== "wolf"), bad: all.filter(({ role }) => role === "wolf") };
      const winners: Record<Winner, WolfWinner> = { good: "goodCamp", wolves: "badCamp", draw: "draw" };
      return { win: winners[state.winner ?? "draw"], camp };
    },
  };
  const told = news[phase]();
  // An empty object from a builder still sends the bare `op`, while undefined sends nothing.
  return told && { op: `game.wolf.${phase}`, ...told };
}
