/*
 * Shows the app bar, the tabs and the bottom bar in their variants: with an action, with a title
 * too long for its place, without a way back, and slim. The tabs and the bottom bar are controlled
 * from here by the name of the chosen item.
 */
import { useState } from "react";
import { BadgeNum } from "../kit/marks/BadgeNum";
import { BaseAppBar } from "../kit/page/BaseAppBar";
import { BottomTabBar } from "../kit/page/BottomTabBar";
import { TabBar } from "../kit/page/TabBar";
import { R } from "./R";

export const title = "顶栏与底栏";

const nothing = () => {};
const lists = [
  { name: "message", title: "消息" },
  { name: "friend", title: "好友" },
  { name: "follow", title: "关注" },
  { name: "fans", title: "粉丝" },
  { name: "group", title: "群组" },
];
/**
 * The names are the values that `onTap` hands to `showHome`. One item carries a badge, to show how
 * it sits on the icon.
 */
const homes = [
  { name: "home", label: "广场", icon: R.imagePath("home.svg"), selectedIcon: R.imagePath("home_on.svg") },
  {
    name: "message",
    label: "消息",
    icon: R.imagePath("message.svg"),
    selectedIcon: R.imagePath("message_on.svg"),
    badge: <BadgeNum count={3} />,
  },
  { name: "mine", label: "我的", icon: R.imagePath("mine.svg"), selectedIcon: R.imagePath("mine_on.svg") },
];

export function Show() {
  // Both tab bars below share this state, so a choice in one moves the other too. The bottom bar
  // has its own.
  const [list, showList] = useState("message");
  const [home, showHome] = useState("home");
  return (
    <>
      <BaseAppBar title="个人资料" actionTitle="提交" onPressed={nothing} />
      <BaseAppBar title="一个很长的标题，长得左右两边都放不下的标题" actionTitle="提交" />
      <BaseAppBar title="没有返回" showBack={false} />
      <BaseAppBar title="房间收入" slim />
      <h2>页签</h2>
      <BaseAppBar ground="header" title="消息" bottom={<TabBar tabs={lists} at={list} onSelect={showList} />} />
      <TabBar tabs={lists} at={list} onSelect={showList} />
      <h2>底栏</h2>
      <BottomTabBar items={homes} at={home} onTap={showHome} />
    </>
  );
}
