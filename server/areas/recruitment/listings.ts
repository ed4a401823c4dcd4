/*
 * Fills two tables, one of postings and one of people who look for a post, from the tuples in the
 * data module. Both kinds of row start from `published`, which supplies author, state, times and
 * areas, and then lay their own columns over it. The two exported paths name the tables, and the
 * market module reads them under the same constants.
 */
import type { Context } from '../../core/context'
import { writtenBy } from '../../core/entities'
import { text, type Row } from '../../core/http'
import { day, idOf } from '../../core/store'
import { readOrganisation } from '../../services/organisation/index'
import { people } from '../../services/organisation/people'
import { posts, talents } from './data'

export const postingBase = '/hr/HrPlanRecruitDetail'
export const talentBase = '/hr/HrPersonalJobIntention'

/** Postings of the personnel department, and colleagues who look for another post. */
export function seedListings(context: Context): void {
  const { seed, table } = context
  const { members, postOf } = readOrganisation(context)

  // Builds the columns common to both tables from the author's post, his regions and the row's
  // position i. The username must belong to a member, because the exclamation mark checks nothing
  // at run time and `member.tenantId` throws on undefined.
  function published(username: string, regions: readonly string[], i: number): Row {
    const member = members().find((one) => one.username === username)!
    // The second segment of a region path is matched against area names, so 'a/b' looks for 'b'.
    // The ids come out in the order of the area table, not in that of the regions.
    const cities = regions.map((region) => region.split('/')[1])
    const areas = table('/admin/basedatainfodetail').rows.filter(({ name }) => cities.includes(text(name)))
    // Position spreads the rows out: i = 2 gives the day offset -9 and 63 readings, and `sign` is
    // 1 at i = 3, 7, 11.
    return {
      ...writtenBy(postOf(member)),
      tenantId: member.tenantId,
      imOpenId: member.imOpenid,
      billStateId: '4',
      billState: '已完成',
      createTime: `${day(-1 - 4 * i)} 10:00:00`,
      destinationArea: regions.map((region) => `/${region}`).join(','),
      destinationAreaId: areas.map(({ id }) => id).join(','),
      readNumber: 17 + 23 * i,
      sign: i % 4 === 3 ? 1 : 0,
    }
  }

  seed(postingBase, () =>
    posts.map(([position, , number, degree, salary, region, subjects, asked], i) => {
      // One fixed member publishes the postings, so their author columns agree. The second element
      // of the tuple is skipped on purpose by the empty slot.
      const posting = published('fengyaqin', [region], i)
      return {
        ...posting,
        id: idOf(`posting ${position}`),
        ogn: posting.createOgn,
        desiredPosition: position,
        number,
        educationRequirement: degree,
        salaryExpectation: salary,
        occupationRequirement: subjects,
        jobRequirement: asked,
        issueDate: day(14 + 7 * i),
      }
    }),
  )

  seed(talentBase, () =>
    talents.map(([username, position, salary, regions, reason, departure, certificate, words], i) => {
      // A talent has to be listed both in `people` and among the members under the same username,
      // or the lookups here fail.
      const { name, gender, born, joined, education } = people.find((one) => one.username === username)!
      const post = postOf(members().find((one) => one.username === username)!)
      // Splits at the space: the first word is the classification, the second the major, and
      // further words would be dropped.
      const [cerinfoClassificationName, cerinfoMajor] = certificate.split(' ')
      const year = Number(day().slice(0, 4))
      // The shared columns are spread first so that those below win. Age and seniority count
      // calendar years, whatever the birthday. Someone who joined in 2015 studied from 2011-09-01
      // to 2015-06-30, began work the next day and had his project from 2016-03-01 to 2018-09-30.
      // Name, scale and money of the project use the same i % 3 and so belong together. At i = 2,
      // 5, 8 the certificate list is null instead of an array.
      return {
        ...published(username, regions, i),
        id: idOf(`talent ${username}`),
        name,
        sex: gender,
        age: year - born,
        seniority: year - joined,
        desiredPosition: position,
        salaryExpectation: salary,
        issueDate: day(-1 - 4 * i),
        currentPlaceWork: '江州市',
        reasonsForJobHunting: reason,
        fastestDepartureTime: [departure],
        personalJobDescription: words,
        sysMyWorkhistoryList: [
          { ognName: post.ogn, deptName: post.dpt, posName: post.pos, startDate: `${joined}-07-01`, endDate: null },
        ],
        sysMyProjectresumeList: [
          {
            projectName: ['城北文体中心', '南湖实验学校', '临江安置房二期'][i % 3],
            startDate: `${joined + 1}-03-01`,
            endDate: `${joined + 3}-09-30`,
            scale: [46800, 32500, 128000][i % 3],
            floorageUnit: '0',
            contractMoney: [286000000, 154000000, 437000000][i % 3],
            posName: post.pos,
            patternLine: '施工总承包',
            productLineName: '房屋建筑',
          },
        ],
        sysMyStudyexperienceList: [
          {
            school: education === '大专' ? '江州建筑职业学院' : '江州理工大学',
            degree: education === '大专' ? '3' : '2',
            major: '土木工程',
            admissionDate: `${joined - 4}-09-01`,
            graduationDate: `${joined}-06-30`,
          },
        ],
        sysMyCerinfoList: i % 3 === 2 ? null : [{ cerinfoClassificationName, cerinfoMajor }],
      }
    }),
  )
}
