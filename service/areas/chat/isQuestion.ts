/** `没什么`, `没剩多少` and `谁都` ask nothing. */
const notAsking = /(没|不|都(?!是)).{0,4}(什么|怎么|谁|哪|多少)|(什么|啥|谁|哪里?|怎么)[都也]/;
const asking =
  /[?？吗](?=$|[，。,\s])|^(?!好|行|走|算|去|来).{6,}吧$|[了过]没有?[呀啊呢]?$|你.*呢$|^你.{2,}没有$|.{4}真的假的|什么|啥|怎[么样]|咋|哪|谁|(?<![十好这那前后])几[岁点个次年天遍楼层分号]|多[大高少久重长远]/;
const eitherOr = /(?!得不得)(.)[没不]\1|你(?!还是).*[^你]还是|(还是.*(好|呢)|到底是.*还是.*)[？?]?$/;
/** What others asked. */
const told = /(?<!你)问[我他她](?!借)[^，。？?]*(?=[，。]|$)/g;
const request = /(推荐|介绍)(个|一|几|下|点|首|部|本)|^((给|帮|教)我|求)|呗$/;

/** Whoever wants something asks as well. */
export function isQuestion(line: string) {
  const text = line.replace(told, "");
  return eitherOr.test(text) || request.test(text) || asking.test(text.replace(notAsking, ""));
}

/** `你呢` asks for the same that was just told. */
export const asksBack = (text: string) => /你呢[？?]?$/.test(text);
