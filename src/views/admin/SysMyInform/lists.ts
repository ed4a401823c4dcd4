/*
 * Defines the lists that accompany a personal record, one bill per tab, each with its address,
 * fields and way of listing. They share the settings in lookUp and add their own search fields,
 * cards and tags. The map at the end ties each bill to its tab title and says which are drawn as
 * panels.
 */
import { getByUserId } from '@/api/hr/personStation'
import { defineBill, type AnyBill, type Stamp } from '@/bill/define'
import { amount, code, date, long, yesNo } from '@/bill/kinds'
import { certificate } from '@/views/hr/personFacts'
import { jobGrade } from './details'

export interface PersonalList {
  /**
   * The two bills that are given a panel field define no card of their own; the others describe
   * their cards in list.
   */
  bill: AnyBill
  /** Its records are panels of all their facts instead of cards, titled by this field. */
  panel?: string
}

/**
 * Spread first into each list, so a key written after it wins: PersonStation replaces stamp: false
 * with a function of its own.
 */
const lookUp = { pageSize: 10, filterTypes: false, stamp: false, open: false } as const
/**
 * Empty texts are dropped before joining, so no separator is left dangling: joined('/', '本科', '',
 * '4年') gives 本科/4年, and nothing but empty texts gives an empty one.
 */
const joined = (by: string, ...texts: string[]): string => texts.filter(Boolean).join(by)

/**
 * Property keys are texts, so a state of 1 and one of '1' find the same entry.
 */
const postStates: Record<string, Stamp> = {
  1: { name: 'completed', text: '启用' },
  0: { name: 'stoping', text: '禁用' },
}

/**
 * With ognName 甲公司 and a fullName shown as 甲公司/财务部/会计, the card's second line reads 财务部/会计. The
 * tag appears for an isMain of exactly the text '0'.
 */
const PersonStation = defineBill({
  api: '/hr/personstation',
  objOpt: { ognName: '单位名称', fullName: '岗位', isMain: yesNo('主岗'), state: '状态' },
  list: {
    ...lookUp,
    fetchList: getByUserId,
    smartNames: [],
    // The path begins with the company, which stands above it; the post at its end must not be cut off
    card: ['ognName', ({ ognName }, show) => show('fullName').replace(`${ognName}/`, '')],
    tags: [({ isMain }) => (isMain === '0' ? '主岗' : '')],
    // A state that postStates does not list, an absent one included, is stamped 新增.
    stamp: ({ state }) => postStates[state] ?? { name: 'stoping', text: '新增' },
  },
})

/**
 * The lower card lines read their parts through show, since the degree is a code and the dates
 * have a kind. Without a graduation date the last line is the admission date alone, with no dash.
 */
const StudyProfessional = defineBill({
  api: '/admin/SysMyStudyexperience',
  objOpt: {
    school: '学校',
    degree: code('学历', 'hr_degree'),
    major: '专业',
    educationSystem: '学制',
    admissionDate: date('入学时间'),
    graduationDate: date('毕业时间'),
    schoolType: code('学习形式', 'hr_schoolType'),
  },
  list: {
    ...lookUp,
    smartNames: ['school', 'major', 'educationSystem'],
    card: [
      'school',
      (_, show) => joined('/', show('degree'), show('major'), show('educationSystem')),
      (_, show) => joined(' — ', show('admissionDate'), show('graduationDate')),
    ],
    tags: ['schoolType'],
  },
})

/**
 * Has no card because its records are drawn as panels, titled by projectName; that field must stay
 * in objOpt.
 */
const ProjectProfessional = defineBill({
  api: '/admin/SysMyProjectresume',
  objOpt: {
    projectName: '项目名称',
    productLineName: '产品线',
    startDate: date('开工时间'),
    endDate: date('竣工时间'),
    patternLine: code('模式线', 'hr_patternLine'),
    scale: '工程规模',
    unit: '单位(m、m²)',
    businessCompanyName: '业主单位名称',
    contractMoney: amount('合同金额'),
    posName: '任职岗位名称',
  },
  list: { ...lookUp, smartNames: ['projectName', 'scale', 'unit', 'contractMoney', 'businessCompanyName', 'posName'] },
})

/**
 * The grade is shown as a tag rather than on the card, and uses the kind that the personal record
 * uses.
 */
const BusinessExperience = defineBill({
  api: '/admin/SysMyWorkhistory',
  objOpt: {
    startDate: date('开始时间'),
    endDate: date('截止时间'),
    ognName: '单位名称',
    deptName: '部门名称',
    posName: '岗位名称',
    jobGradeName: jobGrade,
  },
  list: {
    ...lookUp,
    smartNames: ['ognName', 'deptName', 'posName'],
    card: [
      'ognName',
      (_, show) => joined('/', show('deptName'), show('posName')),
      (_, show) => joined(' — ', show('startDate'), show('endDate')),
    ],
    tags: ['jobGradeName'],
  },
})

const SocialRelations = defineBill({
  api: '/admin/SysMySocialrelation',
  objOpt: { name: '成员姓名', phoneMobile: '手机号', type: code('关系', 'hr_type') },
  list: { ...lookUp, smartNames: ['name', 'phoneMobile'], card: ['name', ['phoneMobile', 'type']] },
})

/**
 * Adds two fields to the shared certificate facts. Except for remark, the names in smartNames come
 * from those shared facts, so renaming one there has to be followed here.
 */
const CertiFicate = defineBill({
  api: '/admin/SysMyCerinfo',
  objOpt: {
    ...certificate,
    isScriptOrg: yesNo('原件是否在本单位'),
    remark: long('备注'),
  },
  list: {
    ...lookUp,
    smartNames: [
      'code',
      'fileCode',
      'cerinfoRegisterOrg',
      'cerinfoMajor',
      'cerinfoGrade',
      'issueCerinfoOffice',
      'employingUnit',
      'certificateKeepingUnit',
      'remark',
    ],
  },
})

/** By the titles of their tabs. */
export const lists: Record<string, PersonalList> = {
  岗位信息: { bill: PersonStation },
  学习经历: { bill: StudyProfessional },
  项目履历: { bill: ProjectProfessional, panel: 'projectName' },
  工作履历: { bill: BusinessExperience },
  社会关系: { bill: SocialRelations },
  证书信息: { bill: CertiFicate, panel: 'cerinfoClassificationName' },
}
