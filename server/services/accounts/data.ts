/** The account with which to try the supplier portal. */
export const SUPPLIER = 'hezhiping'

/** Accounts to try the app with; everybody's password is his user name. */
export const demoAccounts: { username: string; note: string; locked?: boolean }[] = [
  { username: 'admin', note: '信息管理员，兼滨江三院项目部资料员' },
  { username: 'chenzhiyuan', note: '总经理' },
  { username: 'liguodong', note: '滨江三院项目经理' },
  { username: 'zhoumin', note: '材料员，两个项目部' },
  { username: 'macheng', note: '物资设备部经理' },
  { username: 'wangxuemei', note: '合约成本部经理' },
  { username: 'sunqian', note: '财务总监' },
  { username: 'zhaoyiming', note: '质量安全部经理' },
  { username: 'fengyaqin', note: '人力资源部经理' },
  { username: 'ouyangsiyuan', note: '董事长' },
  { username: SUPPLIER, note: '供应商，江州鑫源钢铁贸易有限公司' },
  { username: 'liaoxiaolong', note: '已锁定的账号', locked: true },
]
