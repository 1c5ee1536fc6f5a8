import { getManager } from "../base/managers";

export const title = "用户卡片";

const people = [
  {
    uid: 1,
    name: "阿柚",
    icon: "face/f110000007.webp",
    sex: 2,
    age: 22,
    online: 1,
    position: "上海",
    sign: "晚上九点，准时开麦",
  },
  {
    uid: 2,
    name: "北岛听风",
    icon: "face/m110007926.webp",
    sex: 1,
    age: 25,
    online_diff: "5分钟前",
    city: "杭州",
    sign: "只打辅助，不抢人头",
  },
  {
    uid: 3,
    name: "名字很长很长很长的一位新朋友",
    sex: 2,
    age: 19,
    online: 1,
    city: "呼和浩特",
    sign: "一句长长的签名，长得一行放不下，所以它会在右边断开",
  },
];
const tags = [{ in_room: 7, room_tag_new: "王者荣耀" }, { _pid: 3, _name: "和平精英", _audio: "voice/intro.opus:12" }, {}];
const nothing = () => {};

export const Show = () =>
  people.map((person, index) => (
    <div key={person.uid}>
      {getManager("main").getHomeListItemWidget({
        item: { ...person, ...tags[index] },
        follow: index === 1,
        onItemClick: nothing,
        onImageClick: nothing,
        onFollowClick: nothing,
        onChatClick: nothing,
      })}
    </div>
  ));
