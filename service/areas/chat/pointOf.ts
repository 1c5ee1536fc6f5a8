import { isQuestion } from "./isQuestion";

/** How somebody feels about what he tells. */
const sigh =
  /^(我|真|也|就|太|好|简直|直接|整个人|当场|的?是|要|都|人)*(裂开|服|绝|麻|醉|笑|哭|气|无语|离谱|救命|傻|懵|崩溃|疯|烦|累|爽|舒服|开心|难受|谁懂|哈|呜|唉|哎|天[哪啊]|妈呀|真的|信|厉害|牛|没谁|没|知道完)[了死我人不过]*$/;

/** What leads to it: times, `结果`, and who did something, unless it is another one (`我妈`) or belongs to him (`我养的`). */
const lead =
  /^(结果是?|然后|但是?|可是?|不过|所以|虽然|而且|最后|后来|居然|竟然|现在|刚[刚才]?(?!好)|今[天早晚]|昨[天晚]|前天|早上|晚上|上午|下午|中午|半夜|就(?![剩我])|我(?!是|有|.{1,3}的|[们爸妈爷奶外姥哥姐弟妹家老对男女室同朋闺儿侄舅姑姨和跟]))+/;
/** Of what was done with something, or to somebody, no more is needed. */
const done = /^.*?(?<![一两几拉火])(?=把(?!握)|被(?![子窝单套]))/;

/** What a story comes to, as its listener says it again: `枕头也蓝了` of `刚把头发染蓝 枕头也蓝了`. */
export function pointOf(story: string): string | undefined {
  const clauses = story
    .split(/[\s，。！？；,!?;～~…]+/)
    .filter((clause) => clause.length > 2 && !sigh.test(clause) && !isQuestion(clause));
  const last = clauses.at(-1) ?? "";
  const point = last
    .replace(/[啊哈呀呢吧嘛啦诶]+$/, "")
    .replace(lead, "")
    .replace(done, "");
  return /^[^你您]{3,12}$/.test(point) ? point.replaceAll("我", "你") : undefined;
}
