/**
 * Turns nine scripted days of site chat into messages dated relative to the moment of the call.
 * Each entry of DAYS gives a start time, its remarks and a report text; siteTalk places them on
 * the local calendar and returns one flat list, oldest first. Remarks take their minutes from
 * PAUSES by position, and the report closes the day.
 */
type Remark = [from: string, text: string]

/** Nine days on the hospital site: a matter is raised and settled, and the day ends with its report. */
const DAYS: [begins: string, talk: Remark[], report: string][] = [
  [
    '07:42',
    [
      ['shilei', '四层顶板昨晚浇完了，今早已覆膜养护。'],
      ['caowenbo', '同条件试块留了几组？'],
      ['shilei', '三组，放在 4 轴柱边的笼子里。'],
      ['caowenbo', '好，拆模前先送一组去压。'],
    ],
    '四层顶板浇筑完成，养护正常',
  ],
  [
    '09:15',
    [
      ['zhoumin', '加气块今天到两车，卸在哪里？'],
      ['shilei', '北侧堆场满了，先卸到 2 号施工电梯旁边。'],
      ['liguodong', '别占消防通道，底下垫好、上面盖好。'],
      ['zhoumin', '收到，我跟车过去。'],
    ],
    '三层砌体开始施工，进场加气块 64 立方米',
  ],
  [
    '13:36',
    [
      ['liguodong', '气象台发了大风预警，下午四点以后阵风七级。'],
      ['shilei', '塔吊三点半停，楼面的模板我安排人压好。'],
      ['macheng', '那钢管还送不送？车已经装好了。'],
      ['liguodong', '改到明天上午，今天卸不了。'],
    ],
    '大风停吊半天，无人员设备损失',
  ],
  [
    '08:20',
    [
      ['caowenbo', '地下室顶板闭水满 48 小时了，谁陪监理去看？'],
      ['shilei', '我去，九点在坡道口等。'],
      ['caowenbo', '重点看后浇带和穿墙套管。'],
      ['shilei', '明白，每处都拍照。'],
    ],
    '地下室防水闭水试验合格',
  ],
  [
    '10:05',
    [
      ['liguodong', '周例会改到下午两点，各班组长都要到。'],
      ['zhoumin', '甲方问五层什么时候能浇，会上要给个日期。'],
      ['caowenbo', '墙柱钢筋明天完，梁板还要五六天。'],
      ['liguodong', '先按一周报，留一天余量。'],
    ],
    '五层墙柱钢筋完成八成，例会纪要已上传',
  ],
  [
    '14:48',
    [
      ['shilei', '五层东侧支模架有两处扫地杆没设，已经让木工班补。'],
      ['liguodong', '补完之前不许上料。'],
      ['shilei', '班组长说半小时内弄好。'],
      ['caowenbo', '我四点过去复查，顺便看立杆间距。'],
    ],
    '支模架整改两处，复查合格',
  ],
  [
    '08:55',
    [
      ['macheng', '梁板钢筋还差多少？我今天一起下单。'],
      ['caowenbo', 'Φ16 差 20 吨，其余按料单。'],
      ['zhoumin', '质保书要随车，上次晚了一天，复检也跟着拖。'],
      ['macheng', '已经跟厂里说了。'],
    ],
    '五层梁底模铺设完成',
  ],
  [
    '11:10',
    [
      ['shilei', '塔吊中午做月度保养，停一个半小时。'],
      ['zhoumin', '水电班的线管能不能先吊上去？'],
      ['shilei', '可以，让他们十一点半前捆好。'],
      ['zhoumin', '好的，谢谢。'],
    ],
    '塔吊例行保养完成，水电开始预埋',
  ],
  [
    '15:25',
    [
      ['caowenbo', '五层模板自检完了，标高最大偏差 4 毫米。'],
      ['liguodong', '监理几点来？'],
      ['caowenbo', '四点半，报验资料已经送过去。'],
      ['liguodong', '通过以后钢筋班马上跟上。'],
    ],
    '五层梁板模板验收完成',
  ],
]

/**
 * Number of the first day's report; it rises by one a day, so nine days run from 33 to 41.
 */
const FIRST_REPORT = 33
/**
 * Minutes after the day's start, matched to the remarks by position. A fifth remark in a day needs
 * a fifth entry here, or its age becomes NaN.
 */
const PAUSES = [0, 3, 4, 8]

/** How long ago, who, what. The last day is the one before yesterday. */
export function siteTalk(): [ago: number, from: string, text: string][] {
  const now = new Date()
  return DAYS.flatMap(([begins, talk, report], day) => {
    // May be zero or negative: on the 5th of a month, day 0 gives 5 - 9 - 1 + 0 = -5, which the
    // Date constructor rolls back into the previous month.
    const date = now.getDate() - DAYS.length - 1 + day
    const ago = (hours: number, minutes: number): number =>
      now.getTime() - new Date(now.getFullYear(), now.getMonth(), date, hours, minutes).getTime()
    const [hours, minutes] = begins.split(':').map(Number)
    // Minutes may pass 59: 08:55 plus 8 becomes 09:03 in Date. Reports fall between 16:35 and
    // 16:51, later than the remarks, which keeps the list in time order.
    return [
      ...talk.map(([from, text], i): [number, string, string] => [ago(hours, minutes + PAUSES[i]), from, text]),
      [ago(16, 35 + ((day * 7) % 20)), 'shilei', `第 ${FIRST_REPORT + day} 号日报：${report}。`],
    ]
  })
}
