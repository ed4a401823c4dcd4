import { demoAccounts } from './data/accounts'
import { startBackend } from './index'

const backend = await startBackend({
  port: Number(process.env.PORT ?? 5180),
  data: process.env.DATA === 'large' ? 'large' : 'normal',
  web: process.env.WEB,
})

console.log(`\n  ${backend.url}\n\n  演示账号（密码与用户名相同）`)
for (const { username, note } of demoAccounts) console.log(`  ${username.padEnd(14)} ${note}`)
