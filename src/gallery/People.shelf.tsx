/*
 * Draws three made-up people with the home list's card, which comes from the "main" manager and
 * not from an import. The taps do nothing.
 */
import { getManager } from "../base/managers";
import { readVoiceIntro } from "../base/media/readVoiceIntro";

export const title = "用户卡片";

/**
 * Spread first into each person, so that the sample names just what it has and the fields after it
 * win.
 */
const nobody = { icon: "", inRoom: 0, roomGame: "", skill: { pid: 0, name: "", isOffered: false }, audioUrl: "", duration: 0 };
/**
 * The three cover a person in a room, one with a skill and a voice intro, and one with a long
 * name, a long sign and no picture.
 */
const people = [
  {
    ...nobody,
    name: "阿柚",
    icon: "face/f110000007.webp",
    isMan: false,
    age: 22,
    whereabouts: "在线  上海",
    sign: "晚上九点，准时开麦",
    inRoom: 7,
    roomGame: "王者荣耀",
  },
  {
    ...nobody,
    name: "北岛听风",
    icon: "face/m110007926.webp",
    isMan: true,
    age: 25,
    whereabouts: "5分钟前  杭州",
    sign: "只打辅助，不抢人头",
    skill: { pid: 3, name: "和平精英", isOffered: true },
    ...readVoiceIntro("voice/intro.opus:12"),
  },
  {
    ...nobody,
    name: "名字很长很长很长的一位新朋友",
    isMan: false,
    age: 19,
    whereabouts: "在线  呼和浩特",
    sign: "一句长长的签名，长得一行放不下，所以它会在右边断开",
  },
];
const nothing = () => {};

/**
 * The second person alone is drawn as followed.
 */
export const Show = () =>
  people.map((person, index) => (
    <div key={person.name}>
      {getManager("main").getHomeListItemWidget({
        item: person,
        follow: index === 1,
        onItemClick: nothing,
        onImageClick: nothing,
        onFollowClick: nothing,
        onChatClick: nothing,
      })}
    </div>
  ));
