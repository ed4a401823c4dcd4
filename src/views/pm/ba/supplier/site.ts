import type { List } from '@/bill/define'

/** Who speaks for a subcontractor on the site that he enters or leaves. */
export const representative = { supplierManager: '分包单位现场代表', post: '职务', contact: '联系方式' }

type Named = 'projectName' | 'supplier' | 'supplierManager' | 'createUser'

/** `day` holds the day on which he means to come or go. */
export const siteList = <Day extends string>(day: Day) =>
  ({
    pageSize: 20,
    smartNames: ['projectName', 'supplier', day, 'supplierManager', 'createUser'],
    card: ['projectName', ['supplier', 'createUser']],
    tags: [day, 'supplierManager'],
  }) satisfies List<Record<Named | Day, string>>
