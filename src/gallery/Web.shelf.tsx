import { useState } from "react";
import { System } from "../base/phone/System";
import { Util } from "../base/phone/Util";
import { R } from "../base/R";
import { Button } from "../kit/controls/Button";
import { LicenseDialog, licenseUrl } from "../kit/terms/LicenseDialog";
import { PrivacyIntroduceScreen } from "../kit/terms/openPrivacyIntroduce";
import { BaseWebviewScreen, WebviewScreen } from "../kit/web/openWeb";
import { parseInAppLink } from "../kit/web/parseInAppLink";

export const title = "网页与协议";

const links = ["room?rid=1", "help", `webview?source=${encodeURIComponent(`${System.webDomain}help/questions`)}`];

export function Show() {
  const [url, setUrl] = useState(`${System.webDomain}help/bridge`);
  const [agreed, setAgreed] = useState("");
  return (
    <>
      <h2>网页</h2>
      <figure>
        <input value={url} aria-label="网址" style={{ flex: 1 }} onChange={({ target }) => setUrl(target.value)} />
      </figure>
      <figure>
        <Button onTap={() => BaseWebviewScreen.show({ url, title: "网页" })}>打开</Button>
        <Button kind="plain" onTap={() => WebviewScreen.show({ url, title: "网页" })}>
          不带桥打开
        </Button>
      </figure>
      <h2>协议</h2>
      <figure>
        <Button onTap={() => LicenseDialog.show()}>启动时的询问</Button>
        <Button
          kind="plain"
          onTap={async () =>
            setAgreed(`${await LicenseDialog.ask({ title: R.string("base_user_privacy_title"), url: licenseUrl("protocol") })}`)
          }
        >
          其他协议
        </Button>
        <Button kind="plain" onTap={() => PrivacyIntroduceScreen.show(Util.appName)}>
          服务和隐私
        </Button>
        {agreed}
      </figure>
      <h2>消息里的链接</h2>
      <figure>
        {links.map((link) => (
          <Button key={link} kind="plain" size="small" onTap={() => parseInAppLink(link)?.()}>
            {link.slice(0, 28)}
          </Button>
        ))}
      </figure>
    </>
  );
}
