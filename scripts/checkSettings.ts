import type { Plugin } from 'vite'

/** Without these nobody logs in, the chat never connects, and "关于" cannot ask for releases. */
const required = ['VITE_TOKEN_CLIENT', 'VITE_IM_SIGN', 'VITE_APP_ID']

function json(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
const isText = (value: unknown) => typeof value === 'string'
const isMap = (value: unknown) => value?.constructor === Object && Object.values(value).every(isText)
const isServers = (value: unknown) => Array.isArray(value) && value.every((server) => isText(server?.uri))

const forms: Record<string, [form: string, fits: (text: string) => boolean]> = {
  VITE_TOKEN_CLIENT: ['id:secret', (text) => text.includes(':')],
  VITE_SOCIAL_CLIENT: ['id:secret', (text) => text.includes(':')],
  VITE_ERROR_CODES: ['JSON such as {"ERR1":"a sentence"}', (text) => isMap(json(text))],
  VITE_ICE_SERVERS: ['JSON such as [{"uri":"turn:…","userName":"…","password":"…"}]', (text) => isServers(json(text))],
}

/** Refuses a build that could not work, before anything is written. It names settings, never their values. */
export const checkSettings = (): Plugin => ({
  name: 'check-settings',
  apply: 'build',
  configResolved({ env, mode }) {
    const faults = [
      ...required.filter((name) => !env[name]).map((name) => `${name} is required`),
      ...Object.entries(forms)
        .filter(([name, [, fits]]) => env[name] && !fits(env[name]))
        .map(([name, [form]]) => `${name} must be ${form}`),
    ]
    if (!faults.length) return
    const message = [`Check the settings in .env.${mode}.local (see docs/deployment.md):`, ...faults].join('\n  ')
    // The fault is not in the code, so a stack would only hide the message
    throw Object.assign(new Error(message), { stack: message })
  },
})
