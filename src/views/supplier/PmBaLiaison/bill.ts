import { getOgn } from '@/api/admin/enterprise'
import { defineBill } from '@/bill/define'
import { date, hidden, shown } from '@/bill/kinds'
import firm from '@/views/pm/ba/PmBaLiaison/bill'
import { ownProject, sentBack } from '../portal'

const { matter, overview, remark, attachment } = firm.objOpt

/** A letter from the supplier to the firm under whose qualification a project runs. */
export default defineBill({
  api: '/supplier/PmBaLiaison',
  title: '工程联系函',
  startNodeKey: 'usertask1',
  objOpt: {
    sentBack: sentBack.field,
    projectName: ownProject('项目名称', { projectCode: 'projectCode', acceptOgn: 'qualification' }),
    billDate: date('单据日期'),
    sendOgn: shown('发出单位'),
    sendOgnCreditCode: hidden,
    acceptOgn: shown('接收单位'),
    matter,
    overview,
    remark,
    attachment,
  },
  list: {
    pageSize: 10,
    smartNames: ['billCode', 'projectName', 'sendOgn', 'acceptOgn', 'matter', 'overview', 'remark', 'createUser'],
    card: [
      ['projectName', 'billDate'],
      ['overview', 'createUser'],
    ],
    tags: ['matter'],
    add: true,
  },
  form: {
    returned: true,
    findsTask: true,
    remove: 'delObj',
    async start(letter) {
      letter.billDate = ''
      const sender = await getOgn()
      letter.sendOgn = sender?.name ?? ''
      letter.sendOgnCreditCode = sender?.creditCode ?? ''
    },
    required: ['projectName', 'matter', 'overview'],
    beside: sentBack.beside,
    rules: { sentBack: sentBack.rule },
    dated: false,
  },
})
