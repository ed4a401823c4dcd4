/** The trials that a case can go through. "一审重审" stands before "一审", whose name it contains. */
export const stages = [
  { code: '5', name: '一审重审', entity: 'LaRemandRetrial' },
  { code: '1', name: '一审', entity: 'LaFirstInstance' },
  { code: '2', name: '二审', entity: 'LaAppealRegister' },
  { code: '3', name: '再审一审', entity: 'LaFirstRehear' },
  { code: '4', name: '再审二审', entity: 'LaTwoRehear' },
]

export const formOf = (entity: string): string => `/views/la/${entity}/form`
