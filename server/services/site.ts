import type { Context } from '../core/context'
import { Answer } from '../core/http'

const figures = [
  ['在场人数', '386 人'],
  ['PM2.5', '41 µg/m³'],
  ['噪声', '58 dB'],
  ['风速', '3.2 m/s'],
  ['塔吊运行', '4 / 5 台'],
  ['今日预警', '0 条'],
]

/** A page that greets the holder of the token in its address; `script` may use his `ask`. */
export const boardPage = (title: string, tiles: string[][], script = '') => `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>智慧工地</title>
<style>
  body { margin: 0; padding: 20px 16px; background: #10182b; color: #dfe6f7; font: 15px/1.6 system-ui, -apple-system, 'PingFang SC', 'Noto Sans SC', sans-serif }
  h1 { margin: 0; font-size: 20px }
  p { margin: 4px 0 20px; color: #93a0c0 }
  dl { display: grid; grid-template-columns: 1fr 1fr; gap: 12px; margin: 0 }
  div { padding: 16px; border-radius: 12px; background: #1a2540 }
  dt { color: #93a0c0 }
  dd { margin: 4px 0 0; font-size: clamp(16px, 5vw, 22px); font-weight: 600 }
</style>
<h1>${title}</h1>
<p>正在登录...</p>
<dl>${tiles.map(([name, value]) => `<div><dt>${name}</dt><dd>${value}</dd></div>`).join('')}</dl>
<script>
  const token = new URLSearchParams(location.search).get('accessToken')
  const ask = (path) => fetch('/api' + path, { headers: { Authorization: 'Bearer ' + token } }).then((answer) => answer.json())
  ask('/admin/user/getCurrUserInfo')
    .then(({ data }) => (document.querySelector('p').textContent = data ? data.name + '，您好' : '您还没有登录'))
  ${script}
</script>
</html>`

/** A system of another maker, which the firm's menus lead to; it knows the user by what the app hands over. */
export function installSite({ route }: Context): void {
  route(
    'GET /site/board',
    () => new Answer(boardPage('滨江三院迁建工程', figures), { 'Content-Type': 'text/html; charset=utf-8' }),
    { open: true },
  )
}
