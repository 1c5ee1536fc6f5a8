import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { uidToString } from "../../base/words/figures";
import { ErrorData } from "../loading/ErrorData";
import { QueryView } from "../loading/QueryView";
import { Picture } from "../pictures/Picture";
import type { FriendPicker } from "./FriendPicker";
import css from "./FriendPickerView.module.css";
import { IdLine } from "./IdLine";
import { LetterList } from "./LetterList";
import { PersonRow, type PersonSummary } from "./PersonRow";
import { R } from "./R";

interface Props<Friend extends PersonSummary> {
  of: FriendPicker<Friend>;
  /** What the friends are selected for, such as "赠送好友:". */
  label: string;
  /** Called for a tap on an avatar. Without it, such a tap selects the friend. */
  onFace?(uid: number): unknown;
  /** A picture of the whole selection, such as the icon of a new group. */
  picture?: ReactNode;
  /** Tells why a friend can't be selected, in place of the tick. Empty for a friend who can. */
  reasonOf?(friend: Friend): string;
}

/** The view of a `FriendPicker`. Fills the height that its page leaves free. */
export const FriendPickerView = observer(function FriendPickerView<Friend extends PersonSummary>({
  of: picker,
  label,
  onFace,
  picture,
  reasonOf,
}: Props<Friend>) {
  const [draw] = useState(() => (friend: Friend) => (
    <Row friend={friend} of={picker} reason={reasonOf?.(friend)} onFace={onFace && (() => onFace(friend.uid))} />
  ));
  return (
    <QueryView of={picker.friends} empty={R.string("no_friends")}>
      {() => (
        <div className={css.picker}>
          <label className={css.head} data-card={!!picture}>
            {picture}
            <span>{label}</span>
            <b>{picker.chosen.map(({ name }) => name).join("，")}</b>
            <input
              value={picker.keyword}
              placeholder={R.string("choose_or_search")}
              enterKeyHint="search"
              autoCapitalize="none"
              onChange={({ target }) => picker.search(target.value)}
            />
          </label>
          {picker.shown.length ? (
            <LetterList rows={picker.shown} draw={draw} />
          ) : (
            <ErrorData message={R.string("nobody_found")} empty />
          )}
        </div>
      )}
    </QueryView>
  );
});

interface RowProps<Friend extends PersonSummary> {
  friend: Friend;
  of: FriendPicker<Friend>;
  reason: string | undefined;
  onFace: (() => unknown) | undefined;
}

const Row = observer(function Row<Friend extends PersonSummary>({ friend, of: picker, reason, onFace }: RowProps<Friend>) {
  const { uid } = friend;
  const isChosen = picker.isChosen(uid);
  return (
    <PersonRow
      who={friend}
      size={48}
      line={<IdLine id={uidToString(uid)} />}
      end={reason ? <span className={css.reason}>{reason}</span> : <Tick isOn={isChosen} />}
      {...(!reason && { isChosen, onTap: () => picker.toggle(friend) })}
      onFace={onFace}
    />
  );
});

const Tick = ({ isOn }: { isOn: boolean }) =>
  isOn ? <Picture src={R.imagePath("chosen.svg")} alt={R.string("chosen")} /> : <Picture src={R.imagePath("free.svg")} />;
