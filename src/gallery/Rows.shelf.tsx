/*
 * Shows the rows that lists and settings are made of: tiles, a switch, setting lines, a row that
 * can be swiped away, and a person. The samples differ in what they leave out, such as the arrow,
 * the tap or the message. Just the first switch has state; the other taps do nothing.
 */
import { useState } from "react";
import { Button } from "../kit/controls/Button";
import { LineSetting } from "../kit/lists/LineSetting";
import { ListSectionWrapper } from "../kit/lists/ListSectionWrapper";
import { ListTile } from "../kit/lists/ListTile";
import { SwipeRow } from "../kit/lists/SwipeRow";
import { SwitchListTile } from "../kit/lists/SwitchListTile";
import { BadgeNum } from "../kit/marks/BadgeNum";
import { IdLine } from "../kit/people/IdLine";
import { PersonRow } from "../kit/people/PersonRow";
import { R } from "./R";

export const title = "列表行";

const nothing = () => {};

export function Show() {
  // Held here because the switch shows the `value` it is given. The second switch gets a fixed
  // false and no `onChanged`, so it cannot be changed.
  const [on, turn] = useState(true);
  // One setting line has a message too long for a single line, and the last one passes a button as
  // `render` instead of a message. The swiped row's `remove` resolves at once without deleting
  // anything, so the folding can be tried without a service.
  return (
    <>
      <ListSectionWrapper showDivider>
        <ListTile title="账号与安全" onTap={nothing} />
        <ListTile title="手机号" subTitle="138****2046" onTap={nothing} />
        <ListTile title="新的粉丝" subTitle={<BadgeNum count={6} />} onTap={nothing} />
        <ListTile title="版本" subTitle="1.0.0" hasArrow={false} />
      </ListSectionWrapper>
      <SwitchListTile title="消息提醒" value={on} onChanged={turn} />
      <SwitchListTile title="只能看，不能改" value={false} />
      <h2>设置</h2>
      <LineSetting title="房间名称" message="晚风电台｜第一次心动" onTap={nothing} borderBottom />
      <LineSetting
        title="公告"
        message="欢迎来到晚风电台，今晚聊聊第一次心动。每晚八点开播，礼貌上麦，禁止刷屏，违者请出房间。"
        onTap={nothing}
        borderBottom
      />
      <LineSetting title="房间号" message="1286" borderBottom />
      <LineSetting
        title="自动上麦"
        render={
          <Button size="small" kind="line" onTap={nothing}>
            打开
          </Button>
        }
      />
      <SwipeRow label="移除" icon={R.imagePath("remove.svg")} remove={async () => {}} onFolded={nothing}>
        <ListTile title="向左滑可以移除" hasArrow={false} />
      </SwipeRow>
      <h2>用户</h2>
      <PersonRow who={{ uid: 100286, name: "今天也要早睡", icon: "" }} line={<IdLine id={100286} />} onTap={nothing} />
    </>
  );
}
