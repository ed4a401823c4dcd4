import { post } from '../client'

export const sendLogs = (logs: unknown[]) => post('/admin/log/logs', logs)
