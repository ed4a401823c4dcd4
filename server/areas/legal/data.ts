export const FIRM = '江州云岳建设集团有限公司'

/** The other side, the code of the cause, and whether the firm is the one that sues. */
export const disputes: [opponent: string, cause: string, sues: boolean][] = [
  ['江州恒泰置业有限公司', '0', true],
  ['江州宏远商砼有限公司', '1', false],
  ['江州力顺机械租赁有限公司', '2', false],
  ['江州盛景文旅开发有限公司', '0', true],
  ['江州永固防水工程有限公司', '4', true],
  ['江州金桥管业有限公司', '1', false],
  ['江州锦程房地产有限公司', '0', true],
  ['江州众力脚手架有限公司', '2', false],
  ['江州华辰幕墙工程有限公司', '0', false],
  ['江州东方木业有限公司', '1', false],
  ['江州新港物流园有限公司', '0', true],
  ['江州安达土石方有限公司', '4', true],
  ['江州瑞丰电缆有限公司', '1', false],
  ['江州天成吊装有限公司', '2', false],
]
/** What is claimed, by the code of the cause. */
export const owed: Record<string, string> = { 0: '工程款', 1: '货款', 2: '租金', 4: '代偿款' }
export const judges = ['陆文清', '方静', '程立', '韦晓岚', '戴志刚']

export const attorney = {
  name: '许明哲',
  lawname: '江州正衡律师事务所',
  practicingmark: '13299201210356872',
  businessarea: '建设工程、房地产',
  servicearea: '江州市',
  phone: '13900001208',
}
const counsel = { personname: attorney.name, phone: attorney.phone, ognname: attorney.lawname, posname: '合伙人律师' }
export const agents = [
  { ...counsel, agenttype: '外聘律师', authorizetype: '1', idcard: '329901198203150017' },
  {
    personname: '范冰洁',
    phone: '13900001316',
    ognname: FIRM,
    posname: '法务专员',
    agenttype: '公司员工',
    authorizetype: '0',
    idcard: '329901199107220024',
  },
]

const grades: [name: string, part: number][] = [
  ['优', 1],
  ['良', 0.8],
  ['一般', 0.6],
]
/** Lines of an evaluation: the items with their standard scores, graded by turns from `nth` on. */
export const graded = (items: Record<string, number>, nth: number) =>
  Object.entries(items).map(([evaluationItem, score], i) => {
    const grade = (nth + i) % grades.length
    return {
      evaluationItem,
      ifKey: i ? '1' : '0',
      standardized: String(score),
      follow: grades.map(([name], id) => ({ id: String(id + 1), name })),
      evaluationId: String(grade + 1),
      corrNumber: String(score * grades[grade][1]),
    }
  })
