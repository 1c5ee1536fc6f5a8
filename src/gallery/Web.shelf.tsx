import { useState } from "react";
import { R } from "../base/R";
import { System } from "../base/System";
import { Button } from "../kit/Button";
import { LicenseDialog, licenseUrl } from "../kit/license/LicenseDialog";
import { BaseWebviewScreen, WebviewScreen } from "../kit/web/openWeb";

export const title = "网页与协议";

export function Show() {
  const [url, setUrl] = useState(`${System.webDomain}help/bridge`);
  const [agreed, setAgreed] = useState("");
  return (
    <>
      <h2>网页</h2>
      <p>
        <input value={url} aria-label="网址" style={{ flex: 1 }} onChange={({ target }) => setUrl(target.value)} />
      </p>
      <p>
        <Button onTap={() => BaseWebviewScreen.show({ url, title: "网页" })}>打开</Button>
        <Button kind="plain" onTap={() => WebviewScreen.show({ url, title: "网页" })}>
          不带桥打开
        </Button>
      </p>
      <h2>协议</h2>
      <p>
        <Button onTap={() => LicenseDialog.show()}>启动时的询问</Button>
        <Button
          kind="plain"
          onTap={async () =>
            setAgreed(`${await LicenseDialog.ask({ title: R.string("base_user_privacy_title"), url: licenseUrl("protocol") })}`)
          }
        >
          其他协议
        </Button>
        {agreed}
      </p>
    </>
  );
}
