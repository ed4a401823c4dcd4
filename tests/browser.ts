import { existsSync } from 'node:fs'
import { chromium, type BrowserContext } from 'playwright-core'

// The shell is Chromium without its windows, and takes far less of the machine
const usual = ['/usr/bin/chromium-headless-shell', '/usr/bin/chromium'].find((place) => existsSync(place))

export const launch = () =>
  chromium.launch({ executablePath: process.env.CHROME_PATH ?? usual, args: ['--disable-gpu'] })

/** Tests tap as soon as there is something to tap, quicker than any finger, and their taps are meant. */
export const tapsAtOnce = (context: BrowserContext) =>
  context.addInitScript(() =>
    window.addEventListener('DOMContentLoaded', () => {
      const style = document.createElement('style')
      style.textContent = '.spent { animation-duration: 0s !important }'
      document.head.append(style)
    }),
  )
