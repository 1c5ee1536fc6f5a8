const broad =
  "计算机/互联网/通信 生产/工艺/制造 商业/服务业/个体经营 金融/银行/投资/保险 文化/广告/传媒 娱乐/艺术/表演 医疗/护理/制药 律师/法务 教育/培训 公务员/事业单位 学生 其他";

/** Categories from 101 on, each followed by its jobs, whose codes begin with that of the category. */
const categories = [
  "信息技术 IT 互联网 通讯 计算机 网络游戏 电信运营 产品经理 程序员 设计师 网络运营 网络编辑 游戏策划",
  "金融保险 金融 投资 银行 证券 保险 信托/担保 投资经理 基金经理 理财顾问 客户经理",
  "商业服务 咨询 培训 个体经营 旅游 酒店餐饮 休闲娱乐 贸易 汽车 房地产 物业管理 装修/装潢 美容美发",
  "工程制造 建筑 土木工程 机械制造 电子 生物医药 食品 服装 能源",
  "交通运输 航空 铁路 航运/船舶 公共交通 物流运输 空乘 空姐",
  "文化传媒 媒体出版 文化传媒 广告创意 公关/会展 动漫 电视 记者 主持人 设计 摄影 美术 作家",
  "娱乐体育 影视 音乐 模特 运动体育 健身 演员 歌手 运动员 健身教练",
  "公共事业 政府机关 医疗 教育 法律 科研 公益 公务员 警察 军人 医生 护士 教师 幼师 律师",
  "企业职员 市场营销 策划 商务 销售 公关 财务 人力资源 文员 行政 前台",
  "学生 学生 大学生 研究生 留学生",
  "自由职业 自由职业 无业 其他",
];

const labels = new Map(
  [...broad.split(" ").map((label, index) => [index + 1, label] as const)].concat(
    categories.flatMap((line, index) =>
      line.split(" ").map((label, at) => [at ? (101 + index) * 100 + at : 101 + index, label] as const),
    ),
  ),
);

export interface JobValue {
  value: number;
  label: string;
}

/** Categories that can be chosen, in this order. A user with another one keeps it. */
const offered = [110, 101, 102, 103, 104, 105, 106, 107, 108, 111];

/** Jobs, by the code that the service stores. */
export const Job = {
  getLabel: (code: number) => labels.get(code) ?? "",
  data: offered.map((category) => ({
    value: category,
    label: labels.get(category) ?? "",
    jobs: [...labels]
      .filter(([code]) => Math.trunc(code / 100) === category)
      .map(([value, label]): JobValue => ({ value, label })),
  })),
};
