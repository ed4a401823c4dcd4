/** The shade beside a sheet is a button that closes it, and needs a name as one. */
export const overlayProps = { lockScroll: true, 'aria-label': '收起' }
