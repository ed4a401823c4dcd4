/** What many documents share: projects, suppliers and contracts of the firm. */

export interface ProjectSeed {
  /** What documents show as the project's name. */
  name: string
  fullName: string
  department: string
  owner: string
  ownerPerson: string
  /** Code of "pm_project_state": "2" under construction, "6" and "7" its stages, "4" completed. */
  state: string
  /** Code of "programme_type". */
  type: string
  structure: string
  line: string
  area: number
  unit: string
  /** In yuan, the owner contract. */
  amount: number
  address: string
  /** Days from today. */
  start: number
  end: number
  sealed?: boolean
}

export const projects: ProjectSeed[] = [
  {
    name: '滨江三院迁建工程',
    fullName: '江州市第三人民医院滨江院区迁建工程施工总承包',
    department: '滨江三院迁建项目部',
    owner: '江州市卫生健康投资有限公司',
    ownerPerson: '罗文杰',
    state: '6',
    type: '0',
    structure: '2',
    line: '医疗建筑',
    area: 86400,
    unit: '0',
    amount: 486_520_000,
    address: '滨江新区望江路 218 号',
    start: -412,
    end: 318,
  },
  {
    name: '云栖路过江隧道二标段',
    fullName: '云栖路过江隧道工程土建施工二标段',
    department: '云栖路隧道项目部',
    owner: '江州市城市建设投资集团有限公司',
    ownerPerson: '卢建华',
    state: '6',
    type: '3',
    structure: '0',
    line: '隧道工程',
    area: 1860,
    unit: '1',
    amount: 1_128_000_000,
    address: '云栖路与滨江大道交叉口',
    start: -536,
    end: 560,
  },
  {
    name: '科创园一期标准厂房及配套用房工程',
    fullName: '江州科创园一期标准厂房及配套用房工程总承包',
    department: '科创园一期项目部',
    owner: '江州科创园开发有限公司',
    ownerPerson: '宁晓峰',
    state: '7',
    type: '0',
    structure: '3',
    line: '工业建筑',
    area: 123600,
    unit: '0',
    amount: 358_760_000,
    address: '高新区创业大道 66 号',
    start: -620,
    end: 96,
  },
  {
    name: '城北污水处理厂扩建',
    fullName: '江州市城北污水处理厂二期扩建工程',
    department: '城北污水处理厂项目部',
    owner: '江州水务集团有限公司',
    ownerPerson: '葛长春',
    state: '2',
    type: '4',
    structure: '0',
    line: '水务工程',
    area: 24800,
    unit: '0',
    amount: 214_300_000,
    address: '城北区清源路 9 号',
    start: -208,
    end: 402,
  },
  {
    name: '东环高架维修加固',
    fullName: '东环高架桥（K3+200 至 K8+600）维修加固工程',
    department: '东环高架维修项目部',
    owner: '江州市市政设施养护中心',
    ownerPerson: '季云',
    state: '3',
    type: '2',
    structure: '0',
    line: '桥梁工程',
    area: 5400,
    unit: '1',
    amount: 67_850_000,
    address: '东环路高架桥',
    start: -164,
    end: 121,
  },
  {
    name: '锦华苑保障房三标段',
    fullName: '锦华苑保障性住房项目三标段施工总承包',
    department: '锦华苑三标段项目部',
    owner: '江州安居建设发展有限公司',
    ownerPerson: '钱立群',
    state: '6',
    type: '0',
    structure: '1',
    line: '住宅建筑',
    area: 97200,
    unit: '0',
    amount: 302_480_000,
    address: '城西区锦华路 128 号',
    start: -318,
    end: 364,
  },
  {
    name: '国际会展中心幕墙及精装修工程',
    fullName: '江州国际会展中心幕墙及室内精装修工程',
    department: '会展中心项目部',
    owner: '江州会展发展有限公司',
    ownerPerson: '施雅',
    state: '7',
    type: '5',
    structure: '3',
    line: '装饰装修',
    area: 42000,
    unit: '0',
    amount: 158_900_000,
    address: '会展大道 1 号',
    start: -290,
    end: 75,
  },
  {
    name: '轨交四号线机电安装三标段',
    fullName: '江州轨道交通四号线一期机电安装及装修三标段',
    department: '轨交四号线机电项目部',
    owner: '江州轨道交通集团有限公司',
    ownerPerson: '殷浩',
    state: '2',
    type: '6',
    structure: '0',
    line: '机电安装',
    area: 6,
    unit: '5',
    amount: 187_600_000,
    address: '四号线望江路站至会展站',
    start: -96,
    end: 480,
  },
  {
    name: '滨江景观带提升工程',
    fullName: '滨江景观带（望江路至文昌路）提升工程',
    department: '滨江景观带项目部',
    owner: '滨江新区管理委员会',
    ownerPerson: '毛思雨',
    state: '2',
    type: '7',
    structure: '0',
    line: '园林绿化',
    area: 68500,
    unit: '0',
    amount: 52_360_000,
    address: '滨江大道沿线',
    start: -72,
    end: 188,
  },
  {
    name: '南湖中学改扩建工程',
    fullName: '江州市南湖中学教学楼改扩建工程',
    department: '南湖中学项目部',
    owner: '江州市教育局基建中心',
    ownerPerson: '尹秀英',
    state: '4',
    type: '0',
    structure: '0',
    line: '教育建筑',
    area: 18600,
    unit: '0',
    amount: 74_200_000,
    address: '南湖区学府路 35 号',
    start: -1040,
    end: -260,
  },
  {
    name: '青枫路雨污分流改造',
    fullName: '青枫路片区雨污分流管网改造工程',
    department: '青枫路雨污分流项目部',
    owner: '江州水务集团有限公司',
    ownerPerson: '葛长春',
    state: '4',
    type: '1',
    structure: '0',
    line: '市政道路',
    area: 12300,
    unit: '1',
    amount: 39_780_000,
    address: '青枫路片区',
    start: -1180,
    end: -420,
    sealed: true,
  },
]

/** Name, contact, phone, codes of "pm_ba_supplier" for what they deliver, main business. */
export const suppliers: [name: string, person: string, phone: string, kinds: string, business: string][] = [
  ['江州鑫源钢铁贸易有限公司', '何志平', '13857302461', '2', '建筑钢材销售'],
  ['江州宏达商品混凝土有限公司', '翟永强', '13906718825', '2', '预拌混凝土生产与运输'],
  ['江州永固防水材料有限公司', '包小军', '13867409132', '2', '防水卷材与涂料'],
  ['江州华铝幕墙型材有限公司', '路遥', '13754826607', '2', '铝合金门窗及幕墙型材'],
  ['江州润通管业有限公司', '左建国', '13588014273', '2', '球墨铸铁管及管件'],
  ['江州路桥橡胶制品有限公司', '柳青', '13645723390', '2', '伸缩缝、支座与止水带'],
  ['江州绿筑新型墙材有限公司', '米军', '13905786614', '2', '蒸压加气混凝土砌块'],
  ['江州腾飞起重设备租赁有限公司', '安志刚', '13819046258', '4', '塔式起重机与施工升降机租赁'],
  ['江州众安脚手架租赁有限公司', '骆宾', '13777385019', '5', '盘扣脚手架与钢管租赁'],
  ['江州安泰建筑劳务有限公司', '鲍大海', '13666512748', '0', '主体结构劳务'],
  ['江州恒信建筑劳务有限公司', '闫秋生', '13967128804', '0', '砌筑与抹灰劳务'],
  ['江州固基基础工程有限公司', '鲁山', '13805723316', '1', '桩基与基坑支护'],
  ['江州精筑防水工程有限公司', '康宁', '13732604985', '1', '防水工程施工'],
  ['江州明远机电安装有限公司', '戚一凡', '13588937126', '1', '机电安装工程'],
  ['江州中正工程检测有限公司', '常青', '13906583047', '6', '建设工程质量检测'],
  ['江州泰安设备制造有限公司', '伍海', '13857640219', '3', '水泵与电气成套设备'],
]

type ContractLine = [name: string, spec: string, unit: string, aspect: string, number: number, price: number]

export interface ContractSeed {
  project: string
  /** Code of "pm_ba_supplier". */
  kind: string
  name: string
  supplier: string
  rate: number
  /** Days from today. */
  signed: number
  /** The prices are agreed without tax, not with it. */
  net?: true
  lines: ContractLine[]
}

export const contracts: ContractSeed[] = [
  {
    project: '滨江三院迁建工程',
    kind: '2',
    name: '热轧带肋钢筋采购合同',
    supplier: '江州鑫源钢铁贸易有限公司',
    rate: 13,
    signed: -205,
    lines: [
      ['热轧带肋钢筋 Φ25', 'HRB400E', '吨', '抗震', 1200, 3842],
      ['热轧带肋钢筋 Φ16', 'HRB400E', '吨', '抗震', 860, 3772],
      ['热轧光圆钢筋 Φ8', 'HPB300', '吨', '盘条', 240, 3905],
    ],
  },
  {
    project: '滨江三院迁建工程',
    kind: '2',
    name: '防水卷材采购合同',
    supplier: '江州永固防水材料有限公司',
    rate: 13,
    signed: -148,
    net: true,
    lines: [
      ['SBS 改性沥青防水卷材', '4mm', '平方米', '聚酯胎', 26000, 32.5],
      ['自粘聚合物防水卷材', '3mm', '平方米', '地下室底板', 14200, 28],
    ],
  },
  {
    project: '滨江三院迁建工程',
    kind: '1',
    name: '钢筋集中加工配送分包合同',
    supplier: '江州鑫源钢铁贸易有限公司',
    rate: 9,
    signed: -232,
    lines: [
      ['钢筋集中加工', '', '吨', '含损耗', 5200, 310],
      ['成型钢筋配送', '', '吨', '运距 30 公里内', 5200, 62],
    ],
  },
  {
    project: '滨江三院迁建工程',
    kind: '0',
    name: '主体结构劳务分包合同',
    supplier: '江州安泰建筑劳务有限公司',
    rate: 3,
    signed: -380,
    lines: [
      ['模板安装与拆除', '', '平方米', '主体结构', 186000, 48],
      ['钢筋制作与绑扎', '', '吨', '主体结构', 6200, 980],
      ['混凝土浇筑', '', '立方米', '泵送', 42000, 36],
    ],
  },
  {
    project: '滨江三院迁建工程',
    kind: '4',
    name: '塔式起重机租赁合同',
    supplier: '江州腾飞起重设备租赁有限公司',
    rate: 13,
    signed: -366,
    lines: [['塔式起重机', 'QTZ80', '月', '含操作人员', 40, 26500]],
  },
  {
    project: '滨江三院迁建工程',
    kind: '5',
    name: '盘扣脚手架租赁合同',
    supplier: '江州众安脚手架租赁有限公司',
    rate: 13,
    signed: -352,
    lines: [
      ['盘扣立杆', 'B 型 1.5m', '根·月', '热镀锌', 168000, 5.4],
      ['盘扣横杆', 'B 型 0.9m', '根·月', '热镀锌', 364000, 3],
    ],
  },
  {
    project: '滨江三院迁建工程',
    kind: '6',
    name: '主体结构检测服务合同',
    supplier: '江州中正工程检测有限公司',
    rate: 6,
    signed: -300,
    lines: [['主体结构实体检测', '', '项', '含报告', 1, 368000]],
  },
  {
    project: '云栖路过江隧道二标段',
    kind: '6',
    name: '基坑及周边环境监测合同',
    supplier: '江州中正工程检测有限公司',
    rate: 6,
    signed: -505,
    lines: [['基坑及周边环境监测', '', '项', '含日报', 1, 1260000]],
  },
  {
    project: '云栖路过江隧道二标段',
    kind: '2',
    name: 'C50 抗渗混凝土采购合同',
    supplier: '江州宏达商品混凝土有限公司',
    rate: 3,
    signed: -480,
    lines: [
      ['预拌混凝土', 'C50 P12', '立方米', '抗渗', 68000, 565],
      ['预拌混凝土', 'C30', '立方米', '普通', 21000, 448],
    ],
  },
  {
    project: '云栖路过江隧道二标段',
    kind: '2',
    name: '盾构管片止水带采购合同',
    supplier: '江州路桥橡胶制品有限公司',
    rate: 13,
    signed: -260,
    lines: [['三元乙丙弹性密封垫', 'EPDM', '环', '管片用', 1240, 2860]],
  },
  {
    project: '云栖路过江隧道二标段',
    kind: '1',
    name: '地下连续墙专业分包合同',
    supplier: '江州固基基础工程有限公司',
    rate: 9,
    signed: -510,
    lines: [['地下连续墙', '厚 1000mm', '立方米', '含钢筋笼', 18600, 1980]],
  },
  {
    project: '科创园一期标准厂房及配套用房工程',
    kind: '2',
    name: '铝合金门窗及幕墙型材采购合同',
    supplier: '江州华铝幕墙型材有限公司',
    rate: 13,
    signed: -190,
    lines: [['断桥铝合金型材', '70 系列', '吨', '氟碳喷涂', 286, 24600]],
  },
  {
    project: '科创园一期标准厂房及配套用房工程',
    kind: '1',
    name: '机电安装专业分包合同',
    supplier: '江州明远机电安装有限公司',
    rate: 9,
    signed: -410,
    lines: [['机电安装工程', '', '平方米', '含调试', 123600, 265]],
  },
  {
    project: '城北污水处理厂扩建',
    kind: '2',
    name: '球墨铸铁管采购合同',
    supplier: '江州润通管业有限公司',
    rate: 13,
    signed: -120,
    lines: [
      ['球墨铸铁管', 'DN800 K9', '米', '内衬水泥', 3200, 1680],
      ['球墨铸铁管', 'DN600 K9', '米', '内衬水泥', 2400, 1125],
    ],
  },
  {
    project: '城北污水处理厂扩建',
    kind: '3',
    name: '潜水排污泵采购合同',
    supplier: '江州泰安设备制造有限公司',
    rate: 13,
    signed: -66,
    lines: [['潜水排污泵', 'WQ600-15', '台', '含控制柜', 12, 86500]],
  },
  {
    project: '东环高架维修加固',
    kind: '2',
    name: '桥梁伸缩缝采购合同',
    supplier: '江州路桥橡胶制品有限公司',
    rate: 13,
    signed: -130,
    lines: [['模数式伸缩缝', 'D160', '米', '异型钢', 1460, 2380]],
  },
  {
    project: '锦华苑保障房三标段',
    kind: '2',
    name: '蒸压加气混凝土砌块采购合同',
    supplier: '江州绿筑新型墙材有限公司',
    rate: 13,
    signed: -160,
    lines: [['蒸压加气混凝土砌块', 'A5.0 B06', '立方米', '600×240×200', 9800, 318]],
  },
  {
    project: '锦华苑保障房三标段',
    kind: '0',
    name: '砌筑抹灰劳务分包合同',
    supplier: '江州恒信建筑劳务有限公司',
    rate: 3,
    signed: -150,
    lines: [
      ['砌体砌筑', '', '立方米', '加气块', 9800, 265],
      ['内墙抹灰', '', '平方米', '机喷', 168000, 21],
    ],
  },
  {
    project: '滨江三院迁建工程',
    kind: '2',
    name: '商品混凝土采购合同',
    supplier: '江州宏达商品混凝土有限公司',
    rate: 3,
    signed: -330,
    net: true,
    lines: [
      ['预拌混凝土', 'C35 P8', '立方米', '抗渗', 26000, 492],
      ['预拌混凝土', 'C30', '立方米', '普通', 31000, 451],
    ],
  },
  {
    project: '城北污水处理厂扩建',
    kind: '5',
    name: '铺路钢板租赁合同',
    supplier: '江州鑫源钢铁贸易有限公司',
    rate: 13,
    signed: -190,
    lines: [['铺路钢板', '6000×1500×20', '块·月', '含装卸', 1800, 210]],
  },
  {
    project: '锦华苑保障房三标段',
    kind: '6',
    name: '钢材仓储保管合同',
    supplier: '江州鑫源钢铁贸易有限公司',
    rate: 6,
    signed: -170,
    lines: [['钢材仓储保管', '', '吨·月', '含出入库吊装', 9600, 18]],
  },
]

/** Family of entities behind each kind of expenditure contract. */
export const contractEntities: Record<string, string> = {
  0: 'PmBaSubcontract',
  1: 'PmBaSubcontract',
  2: 'PmBaMacontract',
  3: 'PmBaMacontract',
  4: 'PmBaRentcontract',
  5: 'PmBaRentcontract',
  6: 'PmBaOthercontract',
}
export const contractFamilies = [...new Set(Object.values(contractEntities))]
