import { existsSync } from 'node:fs'
import { chromium } from 'playwright-core'

// The shell is Chromium without its windows, and takes far less of the machine
const usual = ['/usr/bin/chromium-headless-shell', '/usr/bin/chromium'].find((place) => existsSync(place))

export const launch = () =>
  chromium.launch({ executablePath: process.env.CHROME_PATH ?? usual, args: ['--disable-gpu'] })
