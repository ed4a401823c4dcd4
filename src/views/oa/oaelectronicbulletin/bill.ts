/*
 * The bulletin: its fields, the audience it is released to and its rich content, which has a tab
 * of its own. One function dates it both when defaults are set and before it is sent. The audience
 * lines come from the shared `addressees`, where a chosen group stays one line and is not broken
 * up into members.
 */
import { defineBill } from '@/bill/define'
import { code, files, fixed, lines, org, rich, time, user } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { now } from '@/util/date'
import { plainText } from '@/util/plainText'
import { addressees, asGroups, typedAddressee } from '../office/audience'

function dateIt(bulletin: { releaseTime: string }): void {
  // An empty string is filled as well as a missing value; a time already given stays.
  bulletin.releaseTime ||= now()
}

export default defineBill({
  api: '/oa/OaElectronicBulletin',
  processDefKey: 'OaMetting',
  objOpt: {
    title: '公告标题',
    type: code('公告类型', 'oa_announcement_type'),
    releaseTime: time('发布时间'),
    keyWord: '关键词',
    userName: user('发布人', { userId: 'userId' }),
    deptName: org('发布部门', { deptId: 'orgId' }),
    oaElectronicBulletinEntry: lines('发布范围', typedAddressee),
    content: rich('公告内容'),
    picture: fixed(files('首页图片')),
    attachment: fixed(files('附件')),
  },
  list: {
    pageSize: 10,
    smartNames: ['title', 'keyWord', 'createUser', 'createTime'],
    filterTypes: filteredBy('type', 'billStateId'),
    card: [
      ['title', 'createTime'],
      [({ keyWord }) => plainText(keyWord ?? ''), 'createUser'],
    ],
    tags: ['type'],
  },
  form: {
    returned: true,
    inUse: true,
    // The two own tabs come first. A usual tab of the same name would keep this place but bring
    // its own value.
    tabs: (usual) => ({ 基本信息: 'fields', 公告内容: 'content', ...usual }),
    sections: { 正文: 'content' },
    required: ['title', 'type', 'keyWord', 'content', 'userId'],
    rules: { userName: { message: '发布人员不能为空' } },
    lines: { oaElectronicBulletinEntry: { add: addressees('oaElectronicBulletinEntry', asGroups) } },
    defaults: dateIt,
    // The time can be cleared again
    prepare: dateIt,
  },
})
