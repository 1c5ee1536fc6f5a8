import { isQuestion } from "./isQuestion";

/** Something happened. */
const happening = /[了过着到出]|[把被给让]|只剩|[没不]让|还[在没]|差|[一两二三四五六七八九十几\d]/;

/** How somebody feels about what he tells. */
const sigh =
  /^(我|真|也|就|太|好|简直|直接|整个人|当场|的?是|要|都|人)*(裂开|服|绝|麻|醉|笑|哭|气|无语|离谱|救命|傻|懵|崩溃|疯|烦|累|爽|舒服|开心|难受|谁懂|哈|呜|唉|哎|天[哪啊]|妈呀|真的|信|厉害|牛|没谁|没|知道完)[了死我人不过]*$/;
/** What he thinks of it, or compares it with. */
const comment =
  /^(真[不的是]|好|太|挺|有点|特别|超级?|还挺|不太|不敢|不骗|我?(觉得|感觉|怀疑|估计|以为|发誓|说)|说是|难怪|怪不得|原来|比|跟|像|虽然|反正|谁)|(似的|一样|丢脸|段子|多了|[是叫])$/;

/** What leads to it: times, `结果`, and who did something, unless it is another one (`我妈`) or belongs to him (`我养的`, `我的`). */
const lead =
  /^(结果是?|然后|但是?|可是|可惜|不过|所以|而且|最后|后来|居然|竟然|现在|刚[刚才]?(?!好)|前天|[今昨](天|[早晚](上(?!班))?)|早上|晚上|上午|下午|中午|半夜|就(?![剩我是]|.{1,2}了?[一两几半\d])|我(?!就|是|有|.{1,3}的|[们俩爸妈爷奶外姥哥姐弟妹嫂家老对男女室同朋闺儿侄舅姑姨叔婶表堂和跟]))+(?!的)/;
/** Of what was done with something, or to somebody, no more is needed. */
const done = /^.*?(?<![一两几拉火])(?=把(?!握)|被(?![子窝单套]))/;

/** What a story comes to, as its listener says it again: `枕头也蓝了` of `刚把头发染蓝 枕头也蓝了`. Nothing, if no part of it stands for itself. */
export function pointOf(story: string): string | undefined {
  const clauses = story.split(/[\s，。！？；,!?;～~…]+/).filter((clause) => clause.length > 3 && happening.test(clause));
  const told = clauses.findLast((clause) => !sigh.test(clause) && !comment.test(clause) && !isQuestion(clause));
  const point = told
    ?.replace(/([啊哈呀呢吧啦诶]|(?<!干)嘛)+$/, "")
    .replace(lead, "")
    .replace(done, "");
  return point && /^[^你您]{4,12}$/.test(point) ? point.replaceAll("我", "你") : undefined;
}
