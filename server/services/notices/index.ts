/*
 * Seeds company news, industry news, official documents and home page notices, and answers their
 * detail and list queries. Notices are made in two steps: records with a text of their own go into
 * a source table, and the notice seed then reads that table and adds three notices that point at
 * completed documents of other services. A notice carries the id of its record as sourceId, which
 * getSource takes to fetch the record.
 */
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { industryNews, news, notices, redHeads } from './data'
import { Failure, text, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { day, idOf } from '../../core/store'

const paragraphs = (body: string[]) => body.map((line) => `<p>${line}</p>`).join('')
/**
 * Table key only: the seed below fills it, and the notice seed and getSource read it.
 */
const source = '/admin/SysHomeNoticeSource'

/** News, official documents, and the notices that point at them or at documents. */
export function installNotices({ route, table, seed }: Context): void {
  // Ids come from titles, so two news items must not share one. Only the first item gets a
  // picture, the first png in the file table. The reading figure falls by 47 per item, 320, 273,
  // 226, and stays positive for up to seven items.
  seed('/oa/OaNews', () =>
    news.map(([title, body, author, age], i) => ({
      id: idOf(`news ${title}`),
      title,
      content: paragraphs(body),
      introduction: body[0],
      mainPicture: i === 0 ? text(table('/admin/sys-file').find((file) => file.type === 'png')?.fastUrl) : '',
      attachment: i === 0 ? text(table('/admin/sys-file').find((file) => file.type === 'png')?.id) : '',
      updateTime: `${day(-age)} 09:20:00`,
      createTime: `${day(-age)} 09:20:00`,
      createUser: author,
      date: day(-age),
      author,
      reading: `阅读 ${320 - i * 47}`,
      billStateId: '2',
      state: '1',
    })),
  )
  seed('/customer/CustomerMessagePushAndRelease', () =>
    industryNews.map(([title, body, author, age], i) => ({
      id: idOf(`industry ${title}`),
      title,
      content: paragraphs(body),
      finishedTime: `${day(-age)} 10:00:00`,
      createTime: `${day(-age)} 10:00:00`,
      createUser: author,
      reading: `阅读 ${186 - i * 31}`,
      details: [],
      tenantType: '0',
      billStateId: '4',
    })),
  )
  // The id comes from the number, so titles may repeat but numbers may not. The year in the
  // document number is that of the issue date: number 12 issued in 2024 reads 云岳〔2024〕12 号. Each
  // document gets copies of all pdf entries in the file table, with the original file name as
  // name.
  seed('/oa/OaHomeRed', () =>
    redHeads.map(([number, title, body, author, age]) => ({
      id: idOf(`red ${number}`),
      no: `云岳〔${day(-age).slice(0, 4)}〕${number} 号`,
      title,
      toMain: paragraphs(body),
      billDate: day(-age),
      releaseTime: `${day(-age)} 14:30:00`,
      createTime: `${day(-age)} 14:30:00`,
      userName: author,
      attachmentMap: table('/admin/sys-file')
        .rows.filter((file) => file.type === 'pdf')
        .map((file) => ({ ...file, name: file.original })),
    })),
  )

  /** A record, and the titles of the ones before and after it. */
  const withNeighbours = (base: string, id: string, before: string, after: string): Row => {
    // Neighbours follow the stored order of the rows; nothing is sorted here. The caller names the
    // two keys under which the page expects them.
    const rows = table(base).rows
    const at = rows.findIndex((row) => row.id === id)
    // Must come before the neighbours are read: with at = -1, the first row would pass for the
    // next record of one that does not exist.
    if (at < 0) throw new Failure('数据不存在或已被删除')
    // The first record has no row before it and the last none after it; their key then holds
    // undefined.
    const neighbour = (row: Row | undefined) => row && { id: row.id, title: row.title }
    return { ...rows[at], [before]: neighbour(rows[at - 1]), [after]: neighbour(rows[at + 1]) }
  }
  route('GET /oa/OaNews/:id', ({ params }) => withNeighbours('/oa/OaNews', params.id, 'preOaNews', 'nextOaNews'))
  route('GET /customer/CustomerMessagePushAndRelease/:id', ({ params }) =>
    withNeighbours(
      '/customer/CustomerMessagePushAndRelease',
      params.id,
      'preCustomerMessagePushAndRelease',
      'nextCustomerMessagePushAndRelease',
    ),
  )
  // The search word arrives as param, and is passed to selectRows under the name smartVal.
  route('GET /oa/OaHomeRed/page', ({ query: { param, ...query } }) =>
    page(selectRows(table('/oa/OaHomeRed').rows, { ...query, smartVal: param }), query),
  )
  route('GET /oa/OaHomeRed/getById', ({ query }) => {
    const found = table('/oa/OaHomeRed').get(text(query.id))
    if (!found) throw new Failure('数据不存在或已被删除')
    return found
  })

  // The records that a notice of its own kind announces: type, then what the page shows.
  const announced = (): (Row & { type: string; title: string; age: number })[] => [
    ...notices.map(([title, body, user, age]) => ({
      type: '2',
      title,
      age,
      user,
      time: `${day(-age)} 16:00:00`,
      content: paragraphs(body),
    })),
    {
      type: '3',
      title: '滨江三院项目部招聘机电工程师',
      age: 2,
      createUser: '姚慧',
      finishedTime: `${day(-2)} 11:00:00`,
      hrRecruitDetailList: [
        {
          id: idOf('recruit 1'),
          pos: '机电工程师',
          arrivalDate: day(20),
          internalRecruitment: '0',
          number: 2,
          address: '江州市滨江新区',
          occupationRequirement: '建筑电气、给排水或暖通相关专业',
          educationRequirement: '本科及以上',
          jobRequirement: '有医院机电安装经验，能独立协调各专业分包',
        },
      ],
    },
    {
      type: '7',
      title: '滨江三院迁建工程周例会',
      age: 0,
      person: '李国栋',
      finishedTime: `${day()} 08:30:00`,
      name: '五层梁板施工安排',
      hostPerson: '李国栋',
      metting: '滨江三院项目部会议室',
      netmetting: '2',
      start: `${day(1)} 14:00:00`,
      end: `${day(1)} 15:30:00`,
      attachmentMap: [],
    },
  ]
  // The id comes from the title, so titles must differ across all kinds of record. age stays in
  // the row because the notice seed works out its dates from it.
  seed(source, () => announced().map((record) => ({ ...record, id: idOf(`announced ${record.title}`) })))

  seed('/admin/SysHomeNotice', () => {
    // Takes the first completed row of a table. Each of the three tables must be filled and hold
    // at least one such row by now; otherwise the result is undefined and reading a field of it
    // below throws.
    const completed = (base: string) => table(base).rows.filter(isCompleted)[0]
    const contract = completed('/pmba/PmBaJobcontract')
    const competition = completed('/hr/HrInCompetition')
    const result = completed('/hr/HrInCompetitionPublic')
    // The kinds keep their author under different keys: user for type '2', createUser for '3' and
    // person for '7'. The first one present becomes releaseUser.
    const rows: Row[] = table(source).rows.map(({ id, type, title, age, user, createUser, person }) => ({
      type,
      title,
      sourceId: id,
      age,
      releaseUser: user ?? createUser ?? person,
    }))
    // Spread into just the three notices that point at documents of other services; those from the
    // source table lack the field.
    const staffOnly = { creditCode: '' }
    rows.push(
      {
        type: '1',
        title: text(contract.contractName),
        sourceId: contract.id,
        ...staffOnly,
        path: '/pm/ba/PmBaJobcontract/index',
        age: 5,
        releaseUser: contract.createUser,
      },
      {
        type: '6',
        title: text(competition.name),
        sourceId: competition.id,
        ...staffOnly,
        age: 7,
        releaseUser: competition.createUser,
      },
      {
        type: '5',
        title: text(result.competitionName),
        sourceId: result.id,
        ...staffOnly,
        age: 12,
        releaseUser: result.createUser,
      },
    )
    // age serves only to work out the dates and is left out of the stored notice: 5 gives 16:30
    // five days ago.
    return rows.map(({ age, ...notice }) => ({
      ...notice,
      id: idOf(`notice ${text(notice.title)}`),
      releaseDept: '综合办公室',
      releaseDate: `${day(-Number(age))} 16:30:00`,
      createTime: `${day(-Number(age))} 16:30:00`,
      isRead: '1',
      readTime: '',
    }))
  })
  /** The record behind a notice; all kinds with a text of their own are answered here. */
  route('GET /admin/SysHomeNotice/getSource', ({ query }) => {
    // Expects a notice's sourceId, not its own id. A notice for a contract or a competition has
    // its record in another table, so its sourceId is not found here.
    const found = table(source).get(text(query.id))
    if (!found) throw new Failure('数据不存在或已被删除')
    return found
  })
}
