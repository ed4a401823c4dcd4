import { usePage } from '@/platform/usePage'

/** Whether the opener vouches for the address that this page frames. He hands that over, so no link can say it. */
export function useGranted(): boolean {
  const { handed } = usePage()
  return typeof handed === 'object' && handed !== null && 'granted' in handed && handed.granted === true
}
