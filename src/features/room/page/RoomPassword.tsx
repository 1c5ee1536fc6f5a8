import { observer } from "mobx-react-lite";
import { Loading } from "../../../kit/loading/Loading";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { Picture } from "../../../kit/pictures/Picture";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";
import css from "./RoomPassword.module.css";

/** Asks for the room's password. The keyboard stays open while the service checks it. */
export const RoomPassword = observer(function RoomPassword({ room }: { room: ChatRoomData }) {
  const submit = (form: FormData) => {
    const password = `${form.get("password")}`;
    if (password) void room.setPassword(password); // React clears the field after the submit
  };
  return (
    <main>
      <BaseAppBar title={R.string("room_input_password")} />
      <form className={css.form} action={submit}>
        <Picture src={R.imagePath("room_lock.svg")} width={72} />
        <input
          name="password"
          maxLength={4}
          autoComplete="off"
          enterKeyHint="done"
          onChange={({ target }) => target.value.length === target.maxLength && target.form?.requestSubmit()}
          aria-label={R.string("room_input_password")}
          // biome-ignore lint/a11y/noAutofocus: there is nothing else on this page
          autoFocus
        />
        <div role="status">{room.loading ? <Loading /> : room.error}</div>
      </form>
    </main>
  );
});
