/*
 * Shows a role card in a dialog with a countdown, either the user's own or that of a player he has
 * checked. open builds the model with one close function and starts the countdown; View draws the
 * card from the arguments. isOwn decides how much is told: name, skill and goal, or the side
 * alone.
 */
import { observer } from "mobx-react-lite";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import { goalOf, type PlayerRole, roleFacts } from "../roles";
import css from "./CardDialog.module.css";
import { DialogButtons } from "./DialogButtons";
import { type CountdownArgs, startDialogCountdown } from "./startDialogCountdown";
import { TimedDialogPage } from "./TimedDialogPage";

export interface CardDialogArgs extends CountdownArgs {
  title: string;
  headline: string;
  role: PlayerRole;
  /** The user's own card shows what he can do, another player's only his side. */
  isOwn: boolean;
}

export function open(entry: Entry<CardDialogArgs>) {
  const { isOwn } = entry.args;
  const close = () => entry.close();
  // The button and the countdown share close, so a tap and the end of the time have the same
  // effect.
  return { args: entry.args, close, whole: startDialogCountdown(entry, close, isOwn) };
}

/**
 * Built once when the module loads, so each render passes the same style objects.
 */
const back = { backgroundImage: `url("${R.imagePath("wolf/role_bg.png")}")` };
const art = { backgroundImage: `url("${R.imagePath("wolf/card_art.png")}")` };

export const View = observer(function CardDialog({ model: { args, close, whole } }: { model: ReturnType<typeof open> }) {
  // For the role none just the headline and the button remain, as there is no card to draw.
  return (
    <TimedDialogPage title={args.headline} time={args} whole={whole} foot={<DialogButtons sure={close} />}>
      {args.role !== "none" && (
        <div className={css.table}>
          <span className={css.back} style={back} />
          <span className={css.back} style={back} />
          <section className={css.card} aria-label={args.title}>
            <span className={css.art} style={art}>
              <Picture src={roleFacts[args.role].picture} width={120} />
            </span>
            <strong className={css.name}>{args.isOwn ? roleFacts[args.role].name : sideOf(args.role)}</strong>
            {args.isOwn && <Abilities role={args.role} />}
          </section>
        </div>
      )}
    </TimedDialogPage>
  );
});

/**
 * The type leaves out none, which View's check has already ruled out, so roleFacts is looked up
 * with a real role.
 */
const Abilities = ({ role }: { role: Exclude<PlayerRole, "none"> }) => (
  <>
    <span className={css.label}>{R.string("room_skill")}</span>
    <p className={css.words}>{roleFacts[role].skill}</p>
    <span className={css.label}>{R.string("room_intent")}</span>
    <p className={css.words}>{goalOf(role)}</p>
  </>
);

/**
 * Each role but wolf counts as good, so a guard and a witch read the same and the exact role stays
 * untold.
 */
const sideOf = (role: PlayerRole) => R.string(role === "wolf" ? "room_wolf" : "room_good_man");
