import { demoAccounts, SUPPLIER } from './services/accounts/data'
import { startBackend } from './index'

const port = Number(process.env.PORT ?? 5180)
const backend = await startBackend({
  port,
  host: process.env.HOST || undefined,
  data: process.env.DATA === 'large' ? 'large' : 'normal',
  web: process.env.WEB,
  portal: process.env.PORTAL,
}).catch((error: NodeJS.ErrnoException & { port?: number }) => {
  if (error.code !== 'EADDRINUSE') throw error
  console.error(`端口 ${error.port ?? port} 已被占用，请用 PORT=其他端口 再启动一次`)
  process.exit(1)
})

// Without the built app there is nothing to see here: the one who started it names the address
if (process.env.WEB) console.log(`\n  ${backend.url}`)
if (backend.portalUrl) console.log(`  ${backend.portalUrl}  供应商门户（账号 ${SUPPLIER}）`)
console.log('\n  演示账号（密码与用户名相同）')
for (const { username, note } of demoAccounts) console.log(`  ${username.padEnd(14)} ${note}`)
