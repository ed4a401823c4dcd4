/*
 * Seeds one table for each entry of `lists`, whose key is also the last part of the table's path.
 * For every person the installer works out the year in which he began to work, lets the entry's
 * function build the rows from it, and adds id, owner and creation time. The functions therefore
 * return bare content and need not know how rows are linked to the person.
 */
import type { Context } from '../../core/context'
import { text, type Row } from '../../core/http'
import { idOf } from '../../core/store'

/** What each list holds for a person, from his personal record and the year in which he began to work. */
const lists: Record<string, (person: Row, began: number) => Row[]> = {
  // Newest first and without a gap: for 2012 the studies run from 2008-09-01 to 2012-06-30, and
  // school from 2005-09-01 to 2008-06-30.
  SysMyStudyexperience: (person, began) => [
    {
      school: person.highestGraduation,
      degree: person.highestDegree,
      major: person.highestMajor,
      educationSystem: '四年',
      admissionDate: `${began - 4}-09-01`,
      graduationDate: `${began}-06-30`,
      schoolType: '0',
    },
    {
      school: '江州市第二中学',
      degree: '5',
      major: '理科',
      educationSystem: '三年',
      admissionDate: `${began - 7}-09-01`,
      graduationDate: `${began - 4}-06-30`,
      schoolType: null,
    },
  ],
  // The project is the same for everybody; just the dates and the post follow the person. For 2012
  // it lasts from 2012-09-01 to 2013-12-20.
  SysMyProjectresume: (person, began) => [
    {
      projectName: '江州市文化艺术中心',
      productLineName: '房屋建筑',
      startDate: `${began}-09-01`,
      endDate: `${began + 1}-12-20`,
      patternLine: '0',
      scale: '48600',
      unit: 'm²',
      businessCompanyName: '江州市文化旅游投资有限公司',
      contractMoney: 236800000,
      posName: person.posName,
    },
  ],
  // The present post comes first and has no end. It follows the trainee year directly: for 2012
  // that year ends on 2013-06-30 and the post starts on 2013-07-01.
  SysMyWorkhistory: ({ ognName, deptName, posName, jobGradeName }, began) => [
    { ognName, deptName, posName, startDate: `${began + 1}-07-01`, endDate: null, jobGradeName },
    {
      ognName,
      deptName,
      posName: '见习生',
      startDate: `${began}-07-01`,
      endDate: `${began + 1}-06-30`,
      jobGradeName: null,
    },
  ],
  // The first relative takes over the first character of the person's name, and so the family
  // name. The phone numbers keep what follows the third digit, so 139 and eight digits become 135
  // or 137 and the same eight.
  SysMySocialrelation: ({ name, phoneMobile }) => [
    { name: `${text(name)[0]}德昌`, phoneMobile: `135${text(phoneMobile).slice(3)}`, type: '0' },
    { name: '周秀兰', phoneMobile: `137${text(phoneMobile).slice(3)}`, type: '1' },
  ],
  // Both certificate numbers reuse the personnel code without its first two characters: AB0042
  // gives JZ0042 and DA-0042. Approval in April comes before the issue in May of the same year.
  SysMyCerinfo: ({ code, ognName }, began) => [
    {
      cerinfoClassificationName: '注册建造师',
      code: `JZ${text(code).slice(2)}`,
      fileCode: `DA-${text(code).slice(2)}`,
      cerinfoRegisterOrg: ognName,
      cerinfoMajor: '建筑工程',
      cerinfoGrade: '二级',
      issueCerinfoDate: `${began + 1}-05-18`,
      issueCerinfoOffice: '江州市住房和城乡建设局',
      access: '考试',
      employingUnit: ognName,
      certificateKeepingUnit: '人力资源部',
      approvalDate: `${began + 1}-04-26`,
      annualReviewDate: null,
      reEducationDate: null,
      isScriptOrg: '0',
      remark: null,
    },
  ],
}

/** The lists that hang on a personal record by its id. */
export function installPersonalRecords({ seed, table }: Context): void {
  for (const [entity, rowsFor] of Object.entries(lists)) {
    // The rows are built from the personal records, so that table has to have its rows when this
    // function runs.
    seed(`/admin/${entity}`, () =>
      table('/admin/SysMyInform').rows.flatMap((person) => {
        // The date must begin with a four-digit year, as the dates in the lists are calculated
        // from it.
        const began = Number(text(person.professionDate).slice(0, 4))
        // The id joins entity, person and position, which keeps it distinct and the same on each
        // run. The day falls with i, 28 and then 27, so sorting by newest keeps the order of the
        // list.
        return rowsFor(person, began).map((row, i) => ({
          ...row,
          id: idOf(`${entity} ${person.id} ${i}`),
          mainId: person.id,
          createTime: `${began + 1}-12-${28 - i} 09:00:00`,
        }))
      }),
    )
  }
}
