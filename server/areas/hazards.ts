/*
 * Fills hazard identification records with sample content. The record's risk type picks one of two
 * stocks of tuples, a hash of its id decides where to start in that stock and how many entries to
 * take, and each entry is spread into a row of named fields. No clock or random draw takes part
 * here.
 */
import type { Context } from '../core/context'
import { text, type Row } from '../core/http'
import { hash } from '../services/samples/scene'
import { idOf } from '../core/store'

/** Codes of risk, accident, element, level and frequency, then the words. */
type Hazard = [codes: string, describe: string, standard: string, points: string, place: string]

const safety: Hazard[] = [
  [
    '0 0 1 1 1',
    '临边防护栏杆局部缺失，作业人员有坠落危险',
    '《建筑施工高处作业安全技术规范》JGJ 80',
    '防护栏杆高度 1.2 米，立杆间距不大于 2 米',
    '五层楼板临边',
  ],
  [
    '4 4 1 1 1',
    '二级配电箱未上锁，电缆拖地经过通道',
    '《施工现场临时用电安全技术规范》JGJ 46',
    '一机一闸一漏一箱，电缆架空或穿管',
    '钢筋加工棚',
  ],
  [
    '2 2 2 2 2',
    '基坑北侧堆载偏高，坡顶有细微裂缝',
    '《建筑基坑支护技术规程》JGJ 120',
    '坑边 2 米内不得堆载，每日监测位移',
    '基坑北侧',
  ],
  [
    '3 3 0 1 1',
    '塔吊回转范围与相邻楼栋交叉，司机与信号工沟通不畅',
    '《塔式起重机安全规程》GB 5144',
    '核对防碰撞装置，统一指挥信号',
    '1 号塔吊',
  ],
  [
    '5 5 1 1 2',
    '电焊作业点附近堆放保温材料，灭火器不足',
    '《建设工程施工现场消防安全技术规范》GB 50720',
    '清理可燃物，专人看火，配足灭火器',
    '屋面保温作业区',
  ],
  [
    '1 1 0 0 1',
    '外架上存放零散扣件，有坠物伤人可能',
    '《建筑施工扣件式钢管脚手架安全技术规范》JGJ 130',
    '架体无杂物，密目网无破损',
    '3 号楼外脚手架',
  ],
]
const quality: Hazard[] = [
  [
    '2 2 0 1 1',
    '梁柱节点箍筋漏放，核心区钢筋间距偏大',
    '《混凝土结构工程施工质量验收规范》GB 50204',
    '逐个核对节点箍筋数量和间距',
    '三层 B 轴梁柱节点',
  ],
  [
    '2 2 1 0 2',
    '地下室外墙对拉螺栓孔封堵不密实，有渗水痕迹',
    '《地下防水工程质量验收规范》GB 50208',
    '封堵后做淋水试验，记录渗漏点',
    '地下二层外墙',
  ],
  [
    '1 1 0 0 1',
    '砌体灰缝厚薄不均，拉结筋长度不足',
    '《砌体结构工程施工质量验收规范》GB 50203',
    '灰缝 8 至 12 毫米，拉结筋伸入墙内不少于 1 米',
    '二层隔墙',
  ],
  [
    '2 2 3 1 1',
    '悬挑板支撑提前拆除，试块强度未达到要求',
    '《混凝土结构工程施工规范》GB 50666',
    '同条件试块达到设计强度后方可拆模',
    '六层悬挑阳台',
  ],
]

/** Hazards as an engineer writes them down; a project has several of them. */
export default function installHazards({ refine }: Context): void {
  refine('/pmsafe/SeHazardIdentification', (record) => {
    const isSafety = text(record.riskType) === '1'
    const from = isSafety ? safety : quality
    // One hash sets both the count, 2 to 4 lines, and the starting entry. With 7 that is 2 + 1 = 3
    // lines: indexes 1, 2 and 3 of the six safety entries, or 3, 0 and 1 of the four quality ones.
    // Nothing repeats within a record while a stock holds at least four.
    const first = hash(text(record.id))
    return {
      riskOverview: isSafety
        ? '高处作业、起重吊装与临时用电同时进行，交叉作业面较多'
        : '主体结构与二次结构同步施工，节点质量需重点控制',
      details: Array.from({ length: 2 + (first % 3) }, (_, i) => lineOf(from[(first + i) % from.length], record, i)),
    }
  })
}

/**
 * The line number joins the last five characters of the bill code to a count from one, so X00012
 * gives 00012-1 for index 0.
 */
function lineOf([codes, riskDescribe, standard, inspPoints, areaPlace]: Hazard, { id, billCode }: Row, i: number): Row {
  // Codes are matched by position. This riskType belongs to the line and is not the record's
  // riskType that chose the stock.
  const [riskType, potentialAccidentType, riskElementType, riskLevel, activityFrequency] = codes.split(' ')
  return {
    id: idOf(`hazard ${text(id)} ${i}`),
    riskType,
    riskCode: `${text(billCode).slice(-5)}-${i + 1}`,
    potentialAccidentType,
    riskElementType,
    riskDescribe,
    riskLevel,
    activityFrequency,
    standard,
    inspPoints,
    areaPlace,
  }
}
