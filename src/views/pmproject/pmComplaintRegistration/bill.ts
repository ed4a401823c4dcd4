import { defineBill, type At, type RecordOf } from '@/bill/define'
import { isFill, isReply } from '@/bill/rules'
import { api, complaint, complaints } from '../siteRecords/complaint'

/** Three departments reply in turn, and each sees the replies before its own; the last node only reads. */
const nodes = ['userTask2', 'userTask3', 'userTask4', 'userTask5']
const replyAt = (node: string) => ({ visible: isReply(nodes.slice(nodes.indexOf(node))), editable: isFill(node) })
const [ofProject, ofCompany, ofRectification] = [replyAt('userTask2'), replyAt('userTask3'), replyAt('userTask4')]

/** A reply that is due says so, though it keeps nobody from sending the complaint on. */
const due = (label: string, { editable }: typeof ofProject) => ({
  label: (record: RecordOf<typeof complaint>, at: At) => (editable(record, at) ? `${label}（待您填写）` : label),
})

export default defineBill({
  api,
  objOpt: complaint,
  list: { ...complaints, smartNames: ['projectName', 'createUser'] },
  form: {
    returned: true,
    sections: {
      项目部答复: { from: 'description', ...ofProject },
      公司部门答复: { from: 'departmentOpinions', ...ofCompany },
      整改与回函: { from: 'rectificationPerson', ...ofRectification },
    },
    required: ['projectName', 'complaintType', 'complaintMode', 'complaintLevel'],
    rules: {
      description: due(complaint.description.label, ofProject),
      departmentOpinions: due(complaint.departmentOpinions.label, ofCompany),
      rectificationSituation: due(complaint.rectificationSituation.label, ofRectification),
      rectificationProgramme: ofRectification,
      attachment: {
        editable: (record, at) =>
          at.editable || [ofProject, ofCompany, ofRectification].some((reply) => reply.editable(record, at)),
      },
    },
  },
})
