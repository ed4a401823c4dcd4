import { endsComposing } from '@/platform/keyboard'

/** The keyboard's confirm leaves the field, and whoever leaves it has confirmed. */
export function leaveField(event: KeyboardEvent): void {
  if (event.target instanceof HTMLElement && !endsComposing(event)) event.target.blur()
}
