/** Every document's definition by its file; bundled by itself, since definitions are written for the browser. */
export default import.meta.glob<object>('/src/views/**/bill.ts', { import: 'default' })
