/** The body of every business answer; `code` 1 marks a failure. */
export interface ApiResult<T = unknown> {
  code: number
  msg: string
  data: T
}

export interface PageQuery {
  /** texts such as "createTime:desc" */
  orderBy?: string[]
  current?: number
  size?: number
  /** the columns in which `smartVal` is looked for */
  smartNames?: string[]
  smartVal?: string
  /** JSON text: column to operator code */
  filterTypes?: string
  entityExt?: Record<string, readonly (string | number)[]>
  /** a value to filter on, under the column's name */
  [column: string]: unknown
}

export interface PageResult<T> {
  records: T[]
  total: number
}

/** One post held by a user. */
export interface PsmInfo {
  psmId: string
  psm: string
  psmFullId: string
  psmFullName: string
  userId: string
  user: string
  phone: string
  ognId: string
  ogn: string
  ognFullId: string
  ognFullName: string
  dptId: string
  dpt: string
  dptFullId: string
  dptFullName: string
  posId: string
  pos: string
}

export interface UserInfo {
  id: string
  username: string
  name: string
  phone: string
  avatar: string
  tenantId: string
  tenantName: string
  /** supplier users only */
  creditCode: string
  imOpenid: string
  mainPsmId: string
  psmList: PsmInfo[]
  roles?: string[]
  permissions?: string[]
}

export interface TokenAnswer {
  access_token: string
  refresh_token: string
  expires_in: number
  user_info: UserInfo
}

export interface MenuNode {
  id: string
  name: string
  /** shown instead of the name */
  label?: string
  /** page path below "/views" */
  path: string
  /** "0" is a page, anything else a folder */
  type: string
  /** "1": documents of this menu go without approval */
  fillInAndProcessFlag?: string
  /** some lists carry the menu's id here */
  menuId?: string
  /** already a favourite */
  checked?: boolean
  children?: MenuNode[]
}

export interface DictItem {
  value: string
  label: string
  description?: string
}

export interface OrgNode {
  /** in tree answers only */
  id: string
  /** in list answers only */
  orgId: string
  name: string
  /** "1" company, "2" department, "3" post, "4" a person in a post */
  orgType: string
  parentId: string
  fullParentId: string
  orgLevel: string
  children?: OrgNode[]
  /** persons only */
  userId?: string
  personId?: string
  avatar?: string
  /** how the chat knows him */
  imOpenid?: string
  fullName?: string
}

export interface SysFile {
  id: string
  url: string
  /** the name under which it was uploaded */
  original: string
  fastUrl?: string
}

/** The tenant's settings for documents. */
export interface SysBusinessConfig {
  id: string
  /** decimal places of amounts and prices */
  amountRule: string
  /** decimal places of quantities */
  numberRule: string
  /** "1": every line is rounded before it is summed */
  totalRule: string
  isRevisePrice: string
  isSendSupplierData: string
  isAcceptSupplierData: string
  maContractRelationInStock: string
  matterBindingContract: string
  isSupplierEvaluate: string
  businessClosureDate: string
}

/** An entry of a list that the tenant keeps himself: tax rates, regions, product lines, reference words. */
export interface BaseData {
  id: string
  name: string
  businessType: string
  tableType: string
  state: string
  sort: number
  mainId: string
  parentId: string
  children?: BaseData[]
}

export interface BillRecord {
  id: string
  version: string
  billCode: string
  billStateId: string
  billState: string
  billDate: string
  projectId: string
  projectName: string
  parentProjectId: string
  /** ids of files, joined by "," */
  attachment: string
  remark: string
  createUserId: string
  createUser: string
  createDptId: string
  createDpt: string
  createPsmFullId: string
  createPsmFullName: string
  updatePsmFullId: string
  updatePsmFullName: string
  createTime: string
  updateTime: string
}

export interface PmProjectInfo {
  id: string
  /** the parent project */
  mainId: string
  projectCode: string
  projectName: string
  projectAbbreviation: string
  /** the company that it belongs to */
  ognId: string
  ognName: string
  manage: string
  owner: string
  ownerId: string
  supervise: string
  superviseId: string
  design: string
  designId: string
  modelLine: string
  qualification: string
  itemDate: string
  province: string
  projectTypeId: string
  valuationTypeId: string
  state: string
  projectDepartmentId: string
  projectDepartmentFullId: string
  /** "0": the books are open */
  financeState: string
  /** "0": the costs are open */
  businessState: string
}

/** An approval task, waiting or done. */
export interface ProcessTask {
  taskId: string
  /** the document */
  dataId: string
  nodeKey: string
  nodeName: string
  processDefId: string
  /** the document's list page below "/views" */
  routePath: string
  /** the post that has to act */
  executorPsmId: string
  status: string
  taskTitle: string
  showReviewDict: string
  mainPicture: string
  createTime: string
  creatorName: string
}

/** A question that the approver answers. */
export interface ReviewItem {
  id: string
  reviewContent: string
  reviewIndex: string
  riskControlLevel: string
  /** 1: the conclusion is free text, else one of `reviewConclusionDetails` */
  reviewType: number
  reviewConclusion: string
  reviewConclusionId: string
  reviewConclusionDetails: { reviewConclusionId: string; reviewConclusion: string; attachment: string }[] | null
  attachment: string
}

/** An approver's opinion, one for each task. */
export interface SysApproval {
  id: string
  /** the document */
  mainId: string
  taskId: string
  nodeKey: string
  nodeName: string
  /** "0" agrees, "1" agrees after changes, "2" disagrees */
  commonWord: string
  approvalOpinion: string
  approvalDate: string
  user: string
  psmFullName: string
  reviewConclusionId: string
  reviewConclusion: string
  approvalDetails: ReviewItem[]
}
