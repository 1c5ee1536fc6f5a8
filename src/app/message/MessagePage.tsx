/*
 * Shows the message tab as a page of its own. `open` ties a new model to the life of the page's
 * entry, and `View` hands that model to the shared screen together with a back button that leaves
 * the entry.
 */
import { observer } from "mobx-react-lite";
import { keepFresh } from "../../kit/loading/keepFresh";
import { Picture } from "../../kit/pictures/Picture";
import type { Entry } from "../../toolkit/PageStack";
import { MessageModel } from "./MessageModel";
import { View as MessageScreen } from "./MessageScreen";
import { R } from "./R";

interface Page {
  entry: Entry<object>;
  messages: MessageModel;
}

export function open(entry: Entry<object>): Page {
  const messages = new MessageModel(entry.life);
  // `reload` can be passed without its object because the model binds its methods.
  keepFresh(entry, messages.reload);
  return { entry, messages };
}

/** The content of the message tab as a separate page with a back button. */
export const View = observer(function MessagePage({ model: { entry, messages } }: { model: Page }) {
  return (
    <MessageScreen
      model={messages}
      back={
        <button type="button" aria-label={R.string("base_go_back")} onClick={() => entry.leave()}>
          <Picture src={R.imagePath("back.svg")} color="same" />
        </button>
      }
    />
  );
});
