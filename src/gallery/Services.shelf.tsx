/*
 * Tries out services that reach beyond the page: cached names, sounds, notifications, the badge
 * and the location. Names are drawn from a shared cache, and the button beside each one removes
 * its entry there. The location is printed next to its button.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { AudioPlayHelper } from "../base/media/AudioPlayHelper";
import { Badge } from "../base/phone/Badge";
import { Button } from "../kit/controls/Button";
import { pushReq } from "../kit/dialogs/pushReq";
import { showError } from "../kit/dialogs/Toast";
import { IdLine } from "../kit/people/IdLine";
import { PersonRow } from "../kit/people/PersonRow";
import { CachedNames } from "../link/CachedNames";
import { Location } from "../link/Location";
import { Permissions } from "../link/Permissions";

export const title = "名字、声音、通知、定位";

const people = [100000001, 100000002, 100000003];
/**
 * The app's shared instance, so removing a name here also removes it for other users of the cache.
 */
const names = CachedNames.instance;

const Person = observer(function Person({ uid }: { uid: number }) {
  // While the cache has no entry, the row is drawn with an empty name and icon instead of failing.
  // `Person` is an observer, so that it can follow changes in the cache.
  const { markName: name = "", portraitUri: icon = "" } = names.find(uid, "private") ?? {};
  return <PersonRow who={{ uid, name, icon }} line={<IdLine id={uid} />} />;
});

export function Show() {
  const [place, setPlace] = useState("");
  return (
    <>
      <h2>名字</h2>
      {people.map((uid) => (
        <div key={uid}>
          <Person uid={uid} />
          <Button size="small" kind="plain" onTap={() => names.remove(uid)}>
            重新读取
          </Button>
        </div>
      ))}
      <h2>声音</h2>
      <figure>
        <Button onTap={() => AudioPlayHelper.playAudio("order")}>新订单</Button>
        <Button onTap={() => AudioPlayHelper.playAudio("under_desc")}>请描述</Button>
      </figure>
      <h2>通知</h2>
      <figure>
        <Button onTap={() => pushReq()}>询问能否通知</Button>
        <Button onTap={() => Badge.presentLocationNotification({ title: "阿柚", body: "进房间一起玩吗？" }).catch(showError)}>
          通知
        </Button>
        <Button kind="plain" onTap={() => Badge.setBadge(3)}>
          角标 3
        </Button>
      </figure>
      <h2>定位</h2>
      <figure>
        <Button
          onTap={async () => {
            // The permission is asked for first, and its result is not looked at; what
            // `updateLocation` returns decides the text.
            await Permissions.requestLocationPermissions();
            // An undefined place has no JSON, so the words for a missing permission are shown.
            setPlace(JSON.stringify(await Location.updateLocation()) ?? "没有权限");
          }}
        >
          我在哪里
        </Button>
        <output>{place}</output>
      </figure>
    </>
  );
}
