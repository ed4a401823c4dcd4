import dayjs, { type ConfigType } from 'dayjs'

const write = (value: ConfigType, format: string): string => {
  const date = dayjs(value ?? '')
  return date.isValid() ? date.format(format) : ''
}

/** "YYYY-MM-DD"; empty for what is no date. */
export const dateFormatter = (value: ConfigType): string => write(value, 'YYYY-MM-DD')
/** "YYYY-MM-DD HH:mm", as lists show it. */
export const minuteFormatter = (value: ConfigType): string => write(value, 'YYYY-MM-DD HH:mm')
export const timeFormatter = (value: ConfigType): string => write(value, 'YYYY-MM-DD HH:mm:ss')

/** "09:30" of "2025-11-18 09:30:00"; empty for a day alone, which some servers keep as its midnight. */
export function timeOfDay(text: string): string {
  const [, time = ''] = /^.{10}[ T](\d\d:\d\d)/.exec(text) ?? []
  return time === '00:00' ? '' : time
}

export const today = (): string => dateFormatter(new Date())
export const now = (): string => timeFormatter(new Date())
