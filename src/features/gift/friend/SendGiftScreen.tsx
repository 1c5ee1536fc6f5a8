/*
 * Shows the friends to choose from, with a button below that gives the item. `open` makes the
 * model from the page entry, and `View` draws that model, so the two belong together.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { FriendPickerView } from "../../../kit/people/FriendPickerView";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { SendGiftArgs } from "../register";
import { SendGiftModel } from "./SendGiftModel";

/**
 * A tap on a face opens that person's page.
 */
const showPerson = (uid: number) => getManager("personaldata").openImageScreen(uid);

export const open = (entry: Entry<SendGiftArgs>) => new SendGiftModel(entry);

export const View = observer(function SendGiftScreen({ model: { friends, give } }: { model: SendGiftModel }) {
  // The button does not depend on a selection: without a friend, `give` throws the message that
  // asks for one.
  const button = (
    <BottomButton busy={give.busy} onTap={give.run}>
      {R.string("give_ensure")}
    </BottomButton>
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("give_gift")} />} bottomNavigationBar={button}>
      <FriendPickerView of={friends} label={R.string("give_to_friend")} onFace={showPerson} />
    </OverflowScaffold>
  );
});
