/*
 * Holds the fixed facts about the two kinds of device: their technical data, the items checked on
 * them, the conclusions a check can reach and the firm that installs them. The sample documents
 * and the blank check lists are both drawn from here.
 */
import type { Row } from '../../core/http'

interface Kind {
  model: string
  structureType: string
  manufacturer: string
  parameters: Row
  /** What is checked, what is asked of it, and what is usually found. */
  items: [name: string, content: string, found: string][]
}

/**
 * The keys are matched against a device's deviceKind, and each key also gets its own set of
 * conclusions. Both kinds carry the same parameter names, with 不适用 where a value does not apply.
 */
export const kinds: Record<string, Kind> = {
  塔式起重机: {
    model: 'QTZ80（6010）',
    structureType: '0',
    manufacturer: '江州重机制造有限公司',
    parameters: {
      firstInstallHight: '40.5 m',
      armLength: '60 m',
      height: '162 m',
      extent: '60 m',
      moment: '800 kN·m',
      maxLiftingCapacity: '6 t',
      pressureWeight: '无压重',
      balanceLiftingCapacity: '14.6 t',
      armLiftingCapacity: '1.0 t',
      liftingHeight: '140 m',
      attachDistance: '18 m',
      attachTracks: '4',
      capacity: '6',
    },
    items: [
      ['基础与附着', '基础无积水、无沉降；附着装置连接牢固，间距符合说明书', '基础干燥，第四道附着螺栓已复紧'],
      ['标准节连接', '连接螺栓齐全并按规定扭矩预紧，焊缝无裂纹', '抽查 24 颗，扭矩符合要求'],
      ['起升与变幅机构', '钢丝绳无断丝超标，制动器灵敏，滑轮防脱装置完好', '起升绳润滑良好，断丝数在允许范围内'],
      ['安全限位装置', '力矩、起重量、高度、幅度、回转限位动作可靠', '逐项试验，动作可靠'],
      ['电气与接地', '漏电保护有效，接地电阻不大于 4 Ω，电缆无破损', '接地电阻 2.6 Ω'],
    ],
  },
  施工升降机: {
    model: 'SC200/200',
    structureType: '2',
    manufacturer: '江州恒升电梯机械有限公司',
    parameters: {
      firstInstallHight: '24 m',
      armLength: '不适用',
      height: '96 m',
      extent: '不适用',
      moment: '不适用',
      maxLiftingCapacity: '2 t',
      pressureWeight: '不适用',
      balanceLiftingCapacity: '不适用',
      armLiftingCapacity: '不适用',
      liftingHeight: '90 m',
      attachDistance: '9 m',
      attachTracks: '10',
      capacity: '2',
    },
    items: [
      ['防坠安全器', '在检定有效期内，每三个月做一次坠落试验', '坠落试验合格，记录已归档'],
      ['吊笼与围栏门', '机电联锁可靠，门关闭后方可启动', '联锁有效'],
      ['导轨架与附墙', '垂直度偏差符合标准，附墙架连接牢固', '垂直度偏差 38 mm，符合要求'],
      ['楼层防护门', '常闭，只能由司机侧开启', '十二层防护门插销变形，已更换'],
    ],
  },
}

/**
 * The first two are also written out where items are checked, so rewording them here alone would
 * break the ids built there.
 */
export const conclusions = ['合格', '整改后合格', '不合格', '本项不适用']

export const installer = { constructionOgn: '江州腾飞起重设备安装有限公司', constructionUser: '马建军' }
