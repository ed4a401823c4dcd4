import createDOMPurify from 'dompurify'

const purify = createDOMPurify(window)

/** Of the style of a text only what cannot cover the page or call for files. */
const STYLES = [
  'text-align',
  'text-indent',
  'text-decoration',
  'font-weight',
  'font-style',
  'color',
  'background-color',
]
const WEB = /^https?:\/\//i
const PICTURE = /^(https?:\/\/|\/(?!\/)|data:image\/(png|jpe?g|gif|webp);)/i

purify.addHook('afterSanitizeAttributes', (node) => {
  if (node instanceof HTMLElement && node.hasAttribute('style')) {
    const kept = STYLES.map((name) => [name, node.style.getPropertyValue(name)]).filter(
      ([, value]) => value && value !== 'initial',
    )
    node.removeAttribute('style')
    for (const [name, value] of kept) node.style.setProperty(name!, value!)
  }
  if (!WEB.test(node.getAttribute('href') ?? '')) node.removeAttribute('href')
  if (!PICTURE.test(node.getAttribute('src') ?? '')) node.removeAttribute('src')
})

const TAGS =
  'a b blockquote br code dd del div dl dt em figcaption figure h1 h2 h3 h4 h5 h6 hr i img ins li ol p pre s span ' +
  'strong sub sup table tbody td tfoot th thead tr u ul'

/** Markup written by others, reduced to text, tables, pictures and links: nothing in it can run or leave its place. */
export const cleanMarkup = (html: string): string =>
  purify.sanitize(html, {
    ALLOWED_TAGS: TAGS.split(' '),
    ALLOWED_ATTR: ['href', 'src', 'alt', 'title', 'style', 'width', 'colspan', 'rowspan'],
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })
