/**
 * Says which markup richText.ts lets through: tags with their attributes, and style properties
 * with a pattern for their values. The sanitizer takes one attribute list for all tags, so its
 * hook looks each element up in TAGS again. The hook also rebuilds the style from stylesOf before
 * that check, so a tag without "style" in its entry loses even the permitted properties.
 */
const all = (tags: string, attributes: string[] = []) =>
  Object.fromEntries(tags.split(' ').map((tag) => [tag, ['style', 'title', ...attributes]]))

/** The tags that get through, each with its attributes. The editor has to keep them all. */
export const TAGS: Record<string, string[]> = {
  ...all('b br code del em i ins s span strike strong sub sup u'),
  ...all('blockquote dd dl dt figcaption figure li pre tbody tfoot thead ul'),
  ...all('div h1 h2 h3 h4 h5 h6 p tr', ['align']),
  ...all('hr', ['width']),
  ...all('table', ['width', 'border']),
  ...all('caption', ['align']),
  ...all('colgroup col', ['span', 'width']),
  ...all('td th', ['align', 'width', 'colspan', 'rowspan']),
  ...all('ol', ['start']),
  ...all('font', ['color', 'face', 'size']),
  ...all('a', ['href']),
  ...all('img', ['src', 'alt', 'width', 'height']),
  ...all('video', ['src', 'poster', 'width']),
  source: ['src', 'type'],
}

/**
 * Fails on an empty value, so a property that is not set is never written back.
 */
const ANY = /./
/** Of the style of a text only what cannot cover the page or call for files. */
const STYLES: Record<string, RegExp> = {
  'text-align': ANY,
  'text-indent': ANY,
  'margin-left': /^\d/,
  'padding-left': ANY,
  'text-decoration': ANY,
  'font-family': ANY,
  'font-size': /^([a-z-]+|\d\d?(\.\d+)?p[xt]|[0-4](\.\d+)?r?em|[1-4]?\d\d(\.\d+)?%)$/,
  'line-height': /^(normal|[1-4](\.\d+)?(r?em)?|\d\d(\.\d+)?p[xt]|[1-4]\d\d(\.\d+)?%)$/,
  'font-weight': ANY,
  'font-style': ANY,
  color: ANY,
  'background-color': ANY,
}
/**
 * "120px" and "99.5%" pass; "auto", "-5px" and "12345px" do not.
 */
const LENGTH = /^\d{1,4}(\.\d+)?(p[xt]|%)$/
const OF_TABLES: Record<string, RegExp> = {
  width: LENGTH,
  border: /^(none|(\d(\.\d+)?p[xt] )?(solid|dashed|dotted|double)\b)/,
  'border-collapse': ANY,
}
const OF_PICTURES: Record<string, RegExp> = { width: LENGTH, height: LENGTH }
const own: Record<string, Record<string, RegExp>> = {
  ...Object.fromEntries(['table', 'colgroup', 'col', 'th', 'td'].map((tag) => [tag, OF_TABLES])),
  img: OF_PICTURES,
}
/**
 * A tag without an entry in `own` gets the common properties alone.
 */
export const stylesOf = (tag: string): Record<string, RegExp> => ({ ...STYLES, ...own[tag] })
