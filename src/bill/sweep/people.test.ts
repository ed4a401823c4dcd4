import { tryEvery } from './testEvery'

tryEvery(import.meta.glob('/src/views/{hr,oa}/**/bill.ts'))
