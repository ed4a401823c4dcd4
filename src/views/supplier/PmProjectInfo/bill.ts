import { code, hidden } from '@/bill/kinds'
import { project, rules, sections } from '@/views/project/basic/project'
import { lookUp } from '../portal'

const { projectName, projectAbbreviation, ...facts } = project

export default lookUp({
  api: '/pmproject/PmProjectInfo',
  objOpt: { projectName, projectAbbreviation, state: code('项目状态', 'pm_project_state'), ...facts, details: hidden },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'projectAbbreviation', 'projectCode', 'owner'],
    card: ['projectName', ['owner', 'state']],
    tags: ['modelApp', 'modelLine', 'projectScale'],
  },
  form: { sections, rules: { ...rules, floorage: { visible: false }, floorageUnit: { visible: false } } },
})
