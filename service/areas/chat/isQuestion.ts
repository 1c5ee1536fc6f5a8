/** `没什么`, `没剩多少`, `谁都`, `谁输谁洗碗`, `不知道几点` and `我说怎么掉线` ask nothing. */
const notAsking =
  /(^|[，。\s])(我(就)?说|难怪|怪不得).{0,2}(怎么|咋|为什么|谁|哪).*|(哪|什么).{1,3}[都也](知道|有|会)|不知道[^，。]{0,4}(几|谁|哪)|(没|不|都(?!是)).{0,4}(什么|怎么|谁|哪|多少)|(什么|啥|谁|哪|怎么)[^，。\s你]{0,3}不知道$|谁[^，。\s谁]{2,6}谁(?![大小高对错])|((?<!为)什么|(?<!为)啥|谁|哪里?|怎么)[都也]/;
const asking =
  /[?？吗](?=$|[，。,\s]|现在|今天)|干嘛|^(?!好|行|走|算|去|来).{6,}吧$|[了过着到]没有?[呀啊呢]?$|你.*呢$|^你.{2,}没有$|.{4}真的假的|什么|啥|怎[么样]|咋|哪|谁|(?<![十好这那前后])几[岁点个次年天遍楼层分号]|(?<!好|很|太)多[大高少久重长远厚深宽]/;
const eitherOr = /(?!得不得)(.)[没不]\1|你(?!还是).*[^你]还是|(还是.*(好|呢)|到底是.*还是.*)[？?]?$/;
/** So end questions, and hardly ever stories. */
const ends = [
  /(怎么|咋)[弄看说做回接选]/, // 怎么办 is a sigh too
  /(?<![才要也还从就偏说绝都])不|(?<![还都也就说])没|[了过着到]没有|吗|(?<![什这那怎要])么/,
  /([^是对好]{1,2})不\1[^，。\s]{0,3}|(是不是|会不会|要不要|该不该|能不能)[^，。\s]{1,12}/,
  /[^，。\s了我他她它后果回次天](?<!了[半一两二三几十\d].{1,2}|我们)还是(?![想没不很得会挺有那这被把老输忘一哭疼太要觉喜]|我自己|该[哭笑])[^，。\s了]{1,7}|([^，。\s]{1,3})还是[不没]\1/,
  /(?<!谁[^，。\s谁]{2,6})谁[^，。\s都也]{0,2}|(什么|啥|哪[种款家里样])[^，。\s都也]{0,6}(好|便宜|合适)|哪个/,
  /\S\s*(?:vs|VS)\s*\S+|^(?:如果|要是|假如|假设)[^，。\s]*只能.+/,
  /[选扔删留丢挑]一个|二选一|只能[^，。]{1,3}一个/,
].map(({ source }) => new RegExp(`(?:${source})[呀啊呢]?(?:今天|现在|今晚|明天|周末)?[？?]*$`));
const marvelling = /(?:敢信|懂|知道).{0,3}$/;
/** What others asked. */
const told =
  /(?<!你)(问[我他她](?!借)|让我选|发来一句|[说回]了一句|(?<=[^，。\s你请想求我弱声问])问(?![你下一个题问候号大各]))[^，。？?]*(?=[，。]|$)/g;
const request = /(推荐|介绍)(个|一|几|下|点|首|部|本)|^((给|帮|教)我(?![爸妈爷奶姥哥姐弟妹])|求)|呗$|给(点|个|些)(意见|建议)/;

const phrases = /(?<=[\s，。,？?])(?![？?])/;

/** What somebody in a hurry puts behind his question. */
const urging = /[\s，,]+(?:快?说|站队|快?选|投票|急+|在线等.*|纠结|头大|愁死?我?了?|求助|救命)$/;

function endsAsking(line: string) {
  const text = line.replace(urging, "");
  return (/.{3}[？?]$/.test(text) || ends.some((end) => end.test(text))) && !marvelling.test(text);
}

/** Whoever wants something asks as well. */
export function isQuestion(line: string) {
  const text = line.replace(told, "").replace(/[\s，。,]+$/, "");
  const isAsked = eitherOr.test(text) || request.test(text) || endsAsking(text);
  return isAsked || asking.test(text.replace(notAsking, ""));
}

/** `半马还是全马` offers a choice, whatever is told behind it. */
const choice = /(?:^|[\s，])[^\s，。了]{0,5}([^\s，。了我的是一])[^\s，。了]{0,5}还是[^\s，。了]{0,5}\1/;

/** Whoever begins or ends like this asks, however much he tells besides. */
export const surelyAsks = (text: string) =>
  endsAsking(text) ||
  choice.test(text) ||
  (/^你(?!知道|敢信|猜|懂|听|说[的得过话谎])/.test(text) && !marvelling.test(text) && text.split(phrases).some(isQuestion));

/** `诶`, `你说` and `来着` mean nothing. */
const fillers = /^(?:诶|欸|哎|对了|话说|请问|那)+[，\s]*|(?<=^|[，。\s])你们?说(?=[^的得过话谎])[，\s]*|来着(?=[？?]*$)/g;

/** Without what is added behind it. */
export function questionIn(text: string) {
  const said = text.split(phrases);
  const isHis = text.includes("你");
  const first = said.findIndex((phrase) => isQuestion(phrase) && (!isHis || phrase.includes("你")));
  const asked = first < 0 ? said : said.slice(0, first + 1);
  return asked
    .join("")
    .replace(/[\s，。,]+$/, "")
    .replace(fillers, "");
}

/** `你呢` asks for the same that was just told. */
export const asksBack = (text: string) => /你呢[？?]?$/.test(text);
