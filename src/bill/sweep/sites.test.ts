import { tryEvery } from './testEvery'

tryEvery(import.meta.glob('/src/views/{pmproject,project,safetyment,qualityment}/**/bill.ts'))
