// Installs what is missing, builds, and serves the app and the supplier portal with their development back end.
import { buildBoth, install, start } from './setup.mjs'

install()
if (buildBoth('demo') !== 0) process.exit(1)
start(['--import', 'tsx', 'server/main.ts'], { env: { ...process.env, WEB: 'dist', PORTAL: 'dist-portal' } }).on(
  'exit',
  (code) => process.exit(code ?? 0),
)
