import { observer } from "mobx-react-lite";
import type { CSSProperties } from "react";
import { writeClipboard } from "../../../../device/clipboard";
import { showError, Toast } from "../../../../kit/dialogs/Toast";
import { BaseAppBar } from "../../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../../kit/page/OverflowScaffold";
import { Picture } from "../../../../kit/pictures/Picture";
import type { Entry } from "../../../../toolkit/PageStack";
import { R } from "../R";
import { Server } from "./Server";
import { storeUpload } from "./storeUpload";
import css from "./WifiScreen.module.css";

export const open = ({ life }: Entry<object>) => new Server(storeUpload, life);

const copy = (address: string) => writeClipboard(address).then(() => Toast.show(R.string("room_copy_address")), showError);

/** Shows the address where a computer can upload songs, as long as the page is open. */
export const View = observer(function WifiScreen({ model }: { model: Server }) {
  const { address } = model;
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("upload")} />}>
      <div className={css.page}>
        <Picture src={R.imagePath("wifi/icon_wifi_loading.svg")} width={120} height={92} />
        <button type="button" className={css.address} disabled={!address} onClick={() => address && copy(address)}>
          {address ?? R.string("room_no_connect_network")}
        </button>
        <p>{R.string("room_open_pc_input_address")}</p>
        <small>{R.string("room_pc_phone_in_wlan")}</small>
        <Incoming model={model} />
      </div>
    </OverflowScaffold>
  );
});

const Incoming = observer(function Incoming({ model: { incoming } }: { model: Server }) {
  if (!incoming) return null;
  const percent = Math.floor((incoming.got / (incoming.size || 1)) * 100);
  return (
    <p
      className={css.incoming}
      style={{ "--got": `${percent}%` } as CSSProperties}
      role="progressbar"
      aria-valuenow={percent}
      aria-label={incoming.name}
    >
      <span>{incoming.name}</span>
      {percent}%
    </p>
  );
});
