/** The keyboard's confirm leaves the field, and whoever leaves it has confirmed. */
export function leaveField({ target }: Event): void {
  if (target instanceof HTMLElement) target.blur()
}
