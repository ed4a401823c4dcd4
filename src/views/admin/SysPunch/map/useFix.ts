import { ref, shallowRef, watch } from 'vue'
import { addressOf } from '@/api/map'
import { modal } from '@/platform/dialog'
import { getPosition, isLocationOff, openLocationSettings, type Position } from '@/platform/position'

export async function checkLocationService(): Promise<void> {
  if (!isLocationOff()) return
  await modal({ content: '请打开定位服务功能', showCancel: false, confirmText: '去打开' })
  if (isLocationOff()) openLocationSettings()
}

/** The user's position. A fix that fails leaves the last one and says why. */
export function useFix() {
  const position = shallowRef<Position>()
  const failure = ref('')

  async function locate(): Promise<Position | undefined> {
    failure.value = ''
    try {
      return (position.value = await getPosition())
    } catch (error) {
      failure.value = (error as Error).message || '无法获取当前位置'
      return undefined
    }
  }
  return { position, failure, locate }
}

/** The position, and its address where the map service knows one. */
export function useWhereabouts() {
  const fix = useFix()
  const address = ref('')
  watch(fix.position, async (here) => {
    if (here) address.value = await addressOf(here).catch(() => '')
  })
  return { ...fix, address }
}
