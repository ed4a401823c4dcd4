/*
 * Builds personnel records from the staff list and serves them over HTTP, together with posts and
 * an address book. A seed joins each employee to his memberships in the organisation and lets
 * personOf derive the remaining details from the username, so they are repeatable. The personal
 * information table is then projected from those records. Person routes look up the seeded table,
 * whereas stations and the address book are put together from the memberships at each request.
 */
import type { Context } from '../core/context'
import type { StaffMember } from './organisation/people'
import { list, record, text, type Call, type Post, type Row } from '../core/http'
import { createFirm, personIdOf, phoneOf, readOrganisation, userIdOf, type Member } from './organisation/index'
import { page, selectRows } from '../core/query'
import { day, groupBy, idOf } from '../core/store'

/**
 * The position in this list is the code stored as the degree, so reordering it changes the meaning
 * of existing codes.
 */
const degrees = ['博士', '硕士', '本科', '大专', '中专']
const majors = ['土木工程', '工程管理', '工程造价', '机械工程', '会计学', '法学', '人力资源管理']
const schools = ['江州大学', '江州理工大学', '江州建筑职业学院', '滨江学院']

/** The personnel files: one record for each employee, with his posts and his personal information. */
export function installPersonnel(context: Context): void {
  const { route, table, seed, size } = context
  const { members, postOf } = readOrganisation(context)
  const people = () => table('/hr/person')

  seed('/hr/person', () => {
    // One person can hold several posts, each a membership of its own, hence a list per person id.
    const byPerson = groupBy(members(), (member) => member.personId)
    return createFirm(size).staff.flatMap((member) => {
      const posts = byPerson.get(personIdOf(member.username)) ?? []
      // Without a post flagged as main the first one stands in. An employee with no post at all
      // yields an empty list, which flatMap drops, so he gets no record.
      const main = posts.find((post) => post.mainFlag === '1') ?? posts[0]
      return main ? [personOf(member, main, postOf(main))] : []
    })
  })
  seed('/admin/SysMyInform', () => people().rows.map((person) => record(person.sysMyInform)))

  const ofUser = (userId: string) => people().find((person) => person.userId === userId)

  route('GET /hr/person/page', ({ query, user }) => {
    const rows = people().rows.filter((person) => person.tenantId === user?.tenantId)
    return page(selectRows(rows, query), query)
  })
  route('GET /hr/person/queryByuserId', ({ user }) => ofUser(user?.id ?? ''))
  // Unknown ids vanish from the answer instead of leaving gaps; the rest keep the order in which
  // they were asked for.
  route('POST /hr/person/queryByuserids', ({ body }) => list(body).flatMap((id) => ofUser(id) ?? []))
  route('GET /hr/person/getStationBypersonId', ({ query }) => {
    // The same id parameter is a person id or a user id depending on isPerson. The person id
    // doubles as the row's key, so get finds it directly.
    const person = text(query.isPerson) === 'true' ? people().get(text(query.id)) : ofUser(text(query.id))
    return person ? stations(person.id, text(query.isMain) === 'true') : []
  })
  route('GET /hr/person/selectByIdCard/:card', ({ params }) => people().find((person) => person.idcard === params.card))
  // Answers whether the card number is still free: true when nobody has it, the reverse of the
  // lookup above.
  route('GET /hr/person/queryByIdCard/:card', ({ params }) => !people().find((person) => person.idcard === params.card))
  route(
    'GET /hr/person/queryLoginCode/:code',
    ({ params }) => !people().find((person) => person.loginCode === params.code),
  )

  function stations(personId: string, mainOnly = false): Row[] {
    return members()
      .filter((member) => member.personId === personId && (!mainOnly || member.mainFlag === '1'))
      .map((member) => {
        const post = postOf(member)
        // isMain runs opposite to mainFlag: a main post with '1' there goes out as '0' here.
        return {
          id: member.id,
          personId,
          userId: member.userId,
          psmId: member.psmId,
          posId: post.posId,
          posName: post.pos,
          posFullName: member.fullName,
          fullName: member.fullName,
          deptId: post.dptId,
          deptName: post.dpt,
          ognId: post.ognId,
          ognName: post.ogn,
          isMain: member.mainFlag === '1' ? '0' : '1',
          state: '1',
        }
      })
  }
  const ownStations = ({ query, user }: Call) => page(stations(user?.personId ?? ''), query)
  route('GET /hr/personstation/getByUserId', ownStations)
  route('GET /hr/personstation/page', ownStations)

  route('GET /hr/addressbook/page', ({ query, user }) => {
    const { orgId, fullId, param } = query
    // A fullId takes precedence over orgId. The dot closes the id, so that 12 does not match the
    // beginning of 123. An empty unit matches every member.
    const unit = text(fullId) || (text(orgId) && `${text(orgId)}.`)
    const found = members().filter(
      (member) =>
        member.tenantId === user?.tenantId &&
        member.fullId.includes(unit) &&
        `${member.name} ${member.phone} ${member.fullName}`.includes(text(param)),
    )
    // Keyed by person id, the Map keeps one entry for each person; of several matching posts the
    // last one found supplies the details.
    const rows = [...new Map(found.map((member) => [member.personId, member])).values()].map((member) => {
      const post = postOf(member)
      return {
        id: member.id,
        personId: member.personId,
        userId: member.userId,
        personName: member.name,
        avatar: member.avatar,
        fullName: member.fullName,
        phone: member.phone,
        tel: `0571-${idOf(`tel ${member.username}`).slice(-8)}`,
        email: `${member.username}@yunyue.example`,
        deptName: post.dpt,
        orgName: post.ogn,
        imOpenid: member.imOpenid,
      }
    })
    // Filtering is already done above, so selectRows gets just the fixed order by name, and the
    // query goes to page alone.
    return page(selectRows(rows, { orderBy: 'personName:asc' }), query)
  })

  route('GET /admin/SysMyInform/getMyInformLogin', ({ user }) =>
    table('/admin/SysMyInform').find((information) => information.userId === user?.id),
  )
}

function personOf(staff: StaffMember, member: Member, post: Post): Row {
  const digits = idOf(`card ${staff.username}`)
  // The remainder keeps the month within 01 to 09 and the leading 1 keeps the day within 10 to 19,
  // so the date is always valid. Born in 1988 with digits ending in 47: 7 % 9 + 1 gives 08, the
  // day is 14, hence 1988-08-14.
  const birthdate = `${staff.born}-${String((Number(digits.at(-1)) % 9) + 1).padStart(2, '0')}-1${digits.at(-2)}`
  const number = Number(digits.slice(-4))
  // An education missing from the list gives -1, which is raised to 0, the code of the first
  // degree. 本科 gives '2'.
  const degree = String(Math.max(0, degrees.indexOf(staff.education)))
  const id = personIdOf(staff.username)
  const joined = `${staff.joined}-07-01`
  // Shared by the row and both nested records, so they agree. The job grade rises by one for every
  // seven calendar years since joining and stops at 3: 11 years give 1, 21 or more give 3.
  const own = {
    personId: id,
    userId: userIdOf(staff.username),
    name: staff.name,
    loginCode: staff.username,
    gender: staff.gender,
    idcard: `990101${birthdate.replaceAll('-', '')}${digits.slice(-4)}`,
    birthdate,
    phoneMobile: phoneOf(staff.username),
    attributeId: '0',
    personState: '1',
    isTrial: '1',
    isPositive: '0',
    isRestart: '1',
    laborDispatchUnit: '',
    jobGradeName: String(Math.min(3, Math.floor((Number(day().slice(0, 4)) - staff.joined) / 7))),
    ognId: post.ognId,
    ognName: post.ogn,
    deptId: post.dptId,
    deptName: post.dpt,
    posId: post.posId,
    posName: post.pos,
    posFullId: member.fullParentId,
    posFullName: member.fullName,
    inductionDate: joined,
    tenantId: member.tenantId,
  }
  // The row and its nested person share the person id, while the information has an id of its own
  // and is found through the userId it takes from own.
  return {
    ...own,
    id,
    person: { ...own, id },
    sysMyInform: {
      ...own,
      id: idOf(`information ${staff.username}`),
      code: `YG${staff.joined}${digits.slice(-3)}`,
      oldname: '',
      phoneOffice: `0571-${digits.slice(-8)}`,
      email: `${staff.username}@yunyue.example`,
      familyAddress: `江州市滨江新区望江路 ${number % 300} 号`,
      postCode: '310000',
      nationality: '0',
      nativePlaceName: '江州市',
      nativeAddress: '江州市',
      nationName: '中国',
      bloodType: String(number % 4),
      maritalStatus: staff.born < 1993 ? '1' : '0',
      partyStatus: number % 3 ? '0' : '2',
      highestDegree: degree,
      highestGraduation: schools[number % schools.length],
      highestGraduationDate: `${staff.joined}-06-30`,
      highestMajor: majors[number % majors.length],
      firstDegree: degree,
      firstGraduation: schools[number % schools.length],
      firstGraduationDate: `${staff.joined}-06-30`,
      firstMajor: majors[number % majors.length],
      professionDate: joined,
      esignAuthFlag: '1',
    },
  }
}
