// What every command of the project needs first. Uses Node alone, so that it runs before anything is installed.
import { spawn, spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

export function run(command, args, options = {}) {
  // status is null when the command could not start or was ended by a signal; that counts as 1.
  return spawnSync(command, args, { cwd: root, stdio: 'inherit', ...options }).status ?? 1
}

/** A program of an installed package, run with this very Node. */
export const bin = (file, args, options) => run(process.execPath, [join(root, 'node_modules', file), ...args], options)

/** Runs beside this process and ends with it. */
export function start(args, options = {}) {
  const child = spawn(process.execPath, args, { cwd: root, stdio: 'inherit', ...options })
  // A listener takes away Node's own exit on the signal, so this process stays alive while the
  // child shuts down.
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => child.kill(signal))
  return child
}

export function install() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  // 20.19 and 22.12 pass, 21 and 22.11 do not.
  const fits = major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19)
  if (!fits) {
    console.error(`Korvane needs Node 22.12 or later, or 20.19; this is Node ${process.versions.node}.`)
    process.exit(1)
  }
  // The mark holds the hash of the lock file that was last installed. It lies in node_modules, so
  // it goes when the folder is deleted, also by npm ci itself, and a broken-off install leaves no
  // mark behind.
  const mark = join(root, 'node_modules/.installed')
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex')
  if (existsSync(mark) && readFileSync(mark, 'utf8') === wanted) return
  // Set when npm started this script; that npm is then run with this very Node. Otherwise npm
  // comes from the PATH, and on Windows it is a command file, which needs a shell.
  const npm = process.env.npm_execpath
  const args = ['ci', '--no-audit', '--no-fund', '--loglevel=error']
  const status = npm ? run(process.execPath, [npm, ...args]) : run('npm', args, { shell: process.platform === 'win32' })
  if (status !== 0) process.exit(status)
  writeFileSync(mark, wanted)
}

function findBrowser() {
  const names = [
    'chromium-headless-shell',
    'chromium',
    'chromium-browser',
    'google-chrome',
    'google-chrome-stable',
    'chrome.exe',
  ]
  const folders = (process.env.PATH ?? '').split(delimiter)
  // Order is preference: CHROME_PATH first, then each name through all folders, so a headless
  // shell in the last folder wins over chromium in the first.
  const places = [
    process.env.CHROME_PATH,
    ...names.flatMap((name) => folders.map((folder) => join(folder, name))),
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  ]
  return places.find((place) => place && existsSync(place))
}

/** The browser for the tests; on Debian, root gets one installed. */
export function browser() {
  const found = findBrowser()
  if (found) return found
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    run('apt-get', ['update', '-qq'], { env })
    const quietly = { env, stdio: ['ignore', 'ignore', 'inherit'] }
    const get = (name) =>
      run('apt-get', ['install', '-y', '-qq', name, 'fonts-noto-cjk', 'fonts-noto-color-emoji'], quietly)
    if (get('chromium-headless-shell') !== 0) get('chromium')
  }
  // Looks again instead of relying on the exit status, so the answer is undefined if no browser
  // came of the install.
  return findBrowser()
}

export const build = (mode, outDir = 'dist', platform = 'app_saas') =>
  bin('vite/bin/vite.js', ['build', '--mode', mode, '--outDir', outDir, '--logLevel', 'warn'], {
    env: { ...process.env, VITE_PLATFORM: platform },
  })

/** The firm's app and the portal of its suppliers. */
export const buildBoth = (mode) => build(mode) || build(mode, 'dist-portal', 'app_supplier')
