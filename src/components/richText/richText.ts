import createDOMPurify from 'dompurify'
import { stylesOf, TAGS } from './allowed'

const purify = createDOMPurify(window)

/** An address without a scheme counts as one of the web. */
const base = new URL(location.href.startsWith('http') ? location.href : 'https://relative.invalid')
/** As the browser reads it. */
function parsed(address: string): Pick<URL, 'protocol' | 'host' | 'hash'> {
  try {
    return new URL(address, base)
  } catch {
    return { protocol: '', host: '', hash: '' }
  }
}
const isFile = (address: string) =>
  /^https?:$/.test(parsed(address).protocol) || /^data:image\/(png|jpe?g|gif|webp);/i.test(address)
/** "#/pages/…" on our own host would open a page of this app with values of the writer's choosing. */
function isLink(address: string): boolean {
  const { protocol, host, hash } = parsed(address)
  return /^(https?|mailto|tel):$/.test(protocol) && (host !== base.host || !hash.includes('/'))
}
const ADDRESSES: Record<string, (address: string) => boolean> = { href: isLink, src: isFile, poster: isFile }

purify.addHook('afterSanitizeAttributes', (node) => {
  if (!(node instanceof HTMLElement)) return
  const styles = Object.entries(stylesOf(node.localName)).flatMap(([name, allowed]) => {
    const value = node.style.getPropertyValue(name)
    // Behind a ";" in a font's name or a var(), whoever reads the style again may find further properties
    return value !== 'initial' && !value.includes(';') && allowed.test(value) ? { name, value } : []
  })
  node.removeAttribute('style')
  for (const { name, value } of styles) node.style.setProperty(name, value)

  for (const name of node.getAttributeNames()) {
    const harmless = ADDRESSES[name]?.(node.getAttribute(name)!) ?? true
    if (!harmless || !TAGS[node.localName]?.includes(name)) node.removeAttribute(name)
  }
  if (node.localName === 'video') node.setAttribute('controls', '')
})

/**
 * Markup written by others, reduced to text, tables, pictures, videos and links: nothing in it can run or leave its
 * place.
 */
export const cleanMarkup = (html: string): string =>
  purify.sanitize(html, {
    ALLOWED_TAGS: Object.keys(TAGS),
    ALLOWED_ATTR: Object.values(TAGS).flat(),
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })
