/*
 * Draws one of three things from what `userRelations` knows about a user: nothing, a plain text or
 * a button whose tap follows him.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { userRelations } from "../../link/userRelations";
import { Button } from "../controls/Button";
import { Toast } from "../dialogs/Toast";
import { AsyncAction } from "../loading/AsyncAction";
import { ensureLogin } from "../login/ensureLogin";
import css from "./FollowButton.module.css";
import { R } from "./R";

/** A button that follows a user. If he is followed already, a plain text tells so. */
export const FollowButton = observer(function FollowButton({ uid }: { uid: number }) {
  // Kept in state so that redraws use the same action, and with it the same `busy` flag.
  const [follow] = useState(
    () =>
      new AsyncAction(async () => {
        if (!ensureLogin()) return;
        await userRelations.follow(uid);
        // Reached only once the request has succeeded, as a rejection leaves the function before
        // it.
        Toast.show(R.string("followed"));
      }),
  );
  const followed = userRelations.isFollowed(uid);
  // Undefined is kept apart from false: without an answer, no button is offered.
  if (followed === undefined) return null;
  if (followed) return <span className={css.done}>{R.string("followed")}</span>;
  return (
    <Button kind="tint" size="small" busy={follow.busy} onTap={follow.run}>
      {R.string("follow")}
    </Button>
  );
});
