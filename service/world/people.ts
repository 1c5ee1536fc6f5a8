/*
 * Fills the world with its first inhabitants as soon as the module is loaded: official accounts, a
 * crowd of simulated people and one newcomer, with the follows between them. Text tables are split
 * into fields and passed to `accounts.create`, and the remaining traits are drawn through
 * `chance`. The follows come last, because they pick partners from the finished `people` list and
 * need the newcomer's uid. Results land in the shared `accounts` and `relations`; only `people` is
 * exported.
 */
import { accounts, type Role } from "./accounts";
import { chance } from "./chance";
import { relations } from "./relations";

// sex, name, signature, and a picture of their own where the name asks for one
const facts = `
f 阿柚|晚上九点，准时开麦
m 北岛听风|只打辅助，不抢人头
f 桃桃乌龙|唱歌走调但是很开心
f 月亮打烊了|睡不着就来找我聊天|place/23.webp
m 晚安少年|声音是深夜的被子
f 小兔几|胡萝卜爱好者|pet/1f430.webp
m 熊猫不吃竹|稳健苟分，拒绝莽夫|pet/1f43c.webp
f 今天也要早睡|又熬到两点，明天一定
m 橘子汽水|笑点很低，请多关照|pet/1f602.webp
f 一只桃桃|听歌点歌都可以
m 小鱼干拌饭|猫派，养了两只橘猫|pet/1f431.webp
f 夏天的风铃|风一吹就想你
m 老王不加班|下班以后谁也别找我谈工作
f 云朵贩卖机|批发好心情，零售晚安
m 山间一壶茶|慢慢来，比较快
f 奶盖三分糖|减肥从下周一开始
m 峡谷迷路人|野区在哪里
f 星河滚烫|你是人间理想
m 江湖夜雨|十年灯
f 咕噜咕噜泡|水母没有烦恼|pet/1f419.webp
m 阿哲不会鸽|说上分就上分
f 林深见鹿|森林系选手|pet/1f98c.webp
m 三分球老张|打完球来唱两句
f 半糖主义|刚刚好的甜
m 机长请降落|跳机场必落地成盒
f 念念不忘|必有回响
m 大橘为重|今天的猫粮由我承包|pet/1f42f.webp
f 柠檬不酸|酸的是你
m 凌晨四点钟|值夜班，来个人说说话
f 鹿小葵|向着太阳开|pet/1f33b.webp
m 键盘诗人|写代码也写情书
f 糯米团子|软软糯糯，一戳就倒
m 风吹麦浪|老家种麦子，我种头发
f 甜筒要双份|人生苦短，及时行乐|pet/1f366.webp
m 海盗船长|出海找伙伴中|place/20.webp
f 晚风告白|把喜欢说给风听
m 沉默的羔羊|其实话很多|pet/1f411.webp
f 书签小姐|每晚念一页书给你听
m 骑士不骑车|走路上班第三百天
f 玻璃糖纸|透过它看，世界是彩色的
m 二狗出道|狼人杀十把九狼|pet/1f43a.webp
f 南方有雪|没见过雪的南方姑娘
m 加菲不减肥|千层面管够
f 青柠与海|夏天限定|place/19.webp
m 深夜电台台长|点一首歌，讲一个故事
f 小满未满|人生小满即万全
m 火锅局局长|毛肚七上八下
f 软绵绵的云|躺平协会荣誉会员
m 阿木木木|五行缺木
f 蓝莓味日落|收集了一百张晚霞|place/18.webp
m 国服第一坑|坑得明明白白
f 桂花酿|酒量一杯，话量三斤
m 铁头不怕墙|撞了南墙再说
f 呦呦鹿鸣|古风翻唱，轻点喷
m 西瓜最中间|那一勺留给你|pet/1f349.webp
f 米粒儿|吃饭第一名
m 退役中单|现在只想种菜
f 花间一壶酒|对影成三人
m 摸鱼冠军|连续三年蝉联|pet/1f41f.webp
f 薄荷微凉|清醒温柔，偶尔毒舌
m 程序员小李|修一个虫，来两个虫
f 荔枝不上火|甜度超标
m 天台看星星|猎户座今晚很亮|place/2.webp
f 拾光慢递|写信给一年后的自己
m 阿飞正传|没有脚的鸟
f 兔子警官|抓到一个可爱的你|pet/1f407.webp
m 大风吹|吹什么？吹牛的人
f 樱桃小嘴|能吃两碗饭|pet/1f352.webp
m 剧本杀疯子|凶手从来不是我
f 秋刀鱼的滋味|猫跟你都想了解
m 落日飞车|周末骑行，缺一个搭子
f 温柔本柔|凶起来自己都怕
m 北方的狼|其实是哈士奇|pet/1f436.webp
f 豆沙包包|皮薄馅大心软
m 长安某|一日看尽长安花
f 四月是谎言|弹琴给你听
m 冰美式续命|周一的我不是我
f 星期八见面|那天我一定有空
m 白日梦想家|想去冰岛看极光|place/0.webp
f 画画的小北|你画我猜常驻选手
f 橙子皮泡茶|什么都想试一下
m 慢车去南方|不赶时间，坐靠窗
f 灯下白猫|晚上比白天精神
m 半斤花生米|有酒没酒都能聊
f 小雪未至|等第一场雪，等了三年
m 老槐树下|下棋，听戏，看人吵架
f 棉花糖过敏|嘴硬，心是真的软
m 修车的阿力|什么响我都能听出毛病
f 南瓜马车夫|十二点以后也营业
m 一碗阳春面|清汤，不加别的
f 朝九晚不归|工位上的多肉都比我高了
m 二楼的灯|晚归的人可以抬头看看
f 茉莉不是花茶|普通话二级甲等
m 今天不下雨|带着伞，所以不下雨
f 桥头卖橘子|先尝后买，不甜不要钱
m 伟岸的小张|身高一米七二，气势一米九
f 抱抱小枕头|睡眠质量全楼第一
m 海边没有信号|不回消息就是在赶海
f 纸飞机折好了|目的地还没想好
m 十里送快递|你的开心到了，请签收
f 粥要小火|急不来的事就先放着
m 黑胶和面包|都要慢慢转，慢慢发
f 梨花又开了|外婆家门口那棵
m 西北有个我|羊肉吃到饱，风也吃到饱
f 会飞的袜子|永远只剩一只
m 站台上的阿峰|送过很多人，也接过很多人
f 第七颗纽扣|丢了，在找
m 晚点列车长|别催，都会到的
f 黄桃罐头|生病的时候记得找我
m 下棋不悔棋|输了就再来一盘
f 风筝不想飞|今天想在地上走走
m 冬瓜排骨汤|汤好了喊你
f 蜗牛小姐姐|慢一点，又没人追
m 夜跑三公里|两公里半是走的
f 旧书摊老板|三块一本，聊天免费
m 北纬三十度|出门就是山
f 樱花饼干屑|掉在键盘里了
m 阳台种辣椒|今年收成：四个
f 雨靴和水坑|看见就想踩
m 铁锅炖自己|东北人在南方，想家了
f 晚饭吃什么|这个问题困扰我二十年
m 打铁的书生|白天抡锤，晚上看书
f 甜酒小圆子|酒量就到这个程度
m 长颈鹿脖子酸|看得远，也挺累的
f 把云揉圆|手工课代表
m 东门修表匠|把你浪费的时间找回来
f 糖炒栗子壳|剥好的都给你
m 走丢的风|路过，借宿一晚
`;

/**
 * Name and icon of each official account, with the numbers added to 100000000 for its uids. One
 * name may stand for several accounts, but no number may occur twice in the table, since each
 * makes a uid.
 */
const servants: Record<string, number[]> = {
  "系统通知|pet/1f514.webp": [0],
  "活动公告|pet/1f4e3.webp": [15],
  "派单消息|pet/1f6ce-fe0f.webp": [21],
  "订单通知|pet/1f4cb.webp": [14],
  "在线客服|pet/1f3a7.webp": [1, 2, 3, 9, 10, 11, 12, 13, 16, 17, 18, 19, 20, 22],
};

for (const [line, numbers] of Object.entries(servants)) {
  const [name = "", icon = ""] = line.split("|");
  for (const number of numbers) accounts.create({ uid: 100000000 + number, name, icon, birthday: "", sign: "官方账号" });
}

/** Those whom the service plays. */
export const people = facts
  .trim()
  .split("\n")
  .map((line, index) => {
    // `slice(2)` drops the sex letter and the blank after it. A row with two fields leaves `icon`
    // undefined, so the picture path is built from that letter and the uid, as in
    // `face/f110000007.webp` for the first row.
    const [name = "", sign = "", icon] = line.slice(2).split("|");
    const { int, next } = chance(name);
    // A draw of 0.5 gives 0.0625, hence 125000 `money`, 562500 `paid`, `vip` 4 and `title` 0. One
    // value feeds all four, so they rise together.
    const rich = next() ** 4; // many have little, few have much
    // The uid depends on the row's position: the second row gets 110007926. New rows belong at the
    // end of `facts`, since one inserted earlier would shift the uids and default pictures of all
    // after it.
    const uid = 110000007 + index * 7919;
    return accounts.create({
      uid,
      name,
      sign,
      icon: icon ?? `face/${line[0]}${uid}.webp`,
      sex: line[0] === "m" ? 1 : 2,
      birthday: `${int(1992, 2007)}-${`${int(1, 13)}`.padStart(2, "0")}-${`${int(1, 29)}`.padStart(2, "0")}`,
      role: (index % 4 < 2 ? 3 : 1) as Role, // sexes take turns in the list, and there are companions of both
      money: Math.round(rich * 2_000_000),
      paid: Math.round(rich * 9_000_000),
      vip: Math.round(rich * 60),
      title: Math.round(rich * 5),
      simulated: true,
    });
  });

/** Somebody who has just arrived, to begin with: known to a few, with coins to spend. */
const newcomer = accounts.create({
  uid: 200000001,
  name: "小满",
  icon: "face/f200000001.webp",
  sign: "第一次来，请多关照",
  sex: 2,
  birthday: "2001-05-21",
  mobile: "13800138000",
  money: 66600,
});

const day = 86_400_000;
const start = Date.parse("2025-02-01"); // the same at each start of the service
for (const { uid } of people) {
  const { of, int, next } = chance(uid);
  // The number drawn is an upper limit of new follows, as the same partner may be picked again.
  for (let number = int(4, 14); number > 0; number--) {
    const other = of(people).uid;
    const since = start + int(0, 80) * day;
    relations.follow(uid, other, since);
    // Some follows are returned, at a later day than the first, so that both mutual and one-sided
    // ties exist.
    if (next() < 0.6) relations.follow(other, uid, since + int(1, 9) * day);
  }
}
// Day 89 is 1 May 2025, no earlier than any follow drawn above. Of these six followers, the
// newcomer follows only the first three back.
for (const { uid } of people.slice(0, 6)) relations.follow(uid, newcomer.uid, start + 89 * day);
for (const { uid } of people.slice(0, 3)) relations.follow(newcomer.uid, uid, start + 89 * day);
