/** What the editor can hold: all that the cleaner lets through. Most of it has no tool here, but is written at a desk. */
import { Extension, Mark, Node, type AnyExtension, type Attribute, type Editor } from '@tiptap/core'
import { Table, TableKit } from '@tiptap/extension-table'
import { TextAlign } from '@tiptap/extension-text-align'
import { StarterKit } from '@tiptap/starter-kit'
import { TAGS } from '../richText/allowed'

type Attributes = Record<string, string>

/** Styles that turn into formats with a tool. Were they kept as well, the tool could not take them off. */
const AS_FORMAT: Record<string, RegExp> = {
  'font-weight': /^(bold(er)?|[5-9]\d\d)$/,
  'font-style': /^italic$/,
  'text-decoration': /^(underline|line-through|underline line-through)$/,
}
const AS_LINE_FORMAT = { ...AS_FORMAT, 'text-align': /^(left|center|right|justify)$/ }

function attributesOf(element: HTMLElement, names = TAGS[element.localName] ?? [], taken = AS_FORMAT): Attributes {
  const { style } = document.createElement('span')
  style.cssText = element.style.cssText
  for (const [name, values] of Object.entries(taken))
    if (values.test(style.getPropertyValue(name))) style.removeProperty(name)
  const values = names.map((name) => [name, name === 'style' ? style.cssText : element.getAttribute(name)])
  return Object.fromEntries(values.filter(([, value]) => value))
}

/** Attributes that go out as they came in. */
const kept = (read: (element: HTMLElement) => Attributes): { kept: Attribute } => ({
  kept: { default: {}, parseHTML: read, renderHTML: (attributes) => attributes.kept },
})

/** For a format that has several tags: it is written with the one that it was read from. */
const tagged = (tags: string, otherwise: string) => ({
  default: otherwise,
  rendered: false,
  parseHTML: (element: HTMLElement) => (element.matches(tags) ? element.localName : otherwise),
})

const BOXES = 'div, dl, dt, dd, figure, figcaption'
const BLOCKS = `${BOXES}, p, h1, h2, h3, h4, h5, h6, blockquote, pre, ul, ol, table, hr`
const box = (name: string, content: string, holdsBlocks: boolean) =>
  Node.create({
    name,
    content,
    group: 'block',
    defining: true,
    addAttributes: () => ({ tag: tagged(BOXES, 'div') }),
    parseHTML: () => [{ tag: BOXES, getAttrs: (element) => !!element.querySelector(BLOCKS) === holdsBlocks && null }],
    renderHTML: ({ node, HTMLAttributes }) => [node.attrs.tag, HTMLAttributes, 0],
  })

const Pre = Node.create({
  name: 'pre',
  content: 'inline*',
  group: 'block',
  code: true,
  defining: true,
  parseHTML: () => [{ tag: 'pre', preserveWhitespace: 'full' }],
  renderHTML: ({ HTMLAttributes }) => ['pre', HTMLAttributes, 0],
})

const Video = Node.create({
  name: 'video',
  group: 'inline',
  inline: true,
  addAttributes: () => ({
    ...kept(attributesOf),
    sources: {
      default: [],
      rendered: false,
      parseHTML: (video) => [...video.querySelectorAll('source')].map((source) => attributesOf(source)),
    },
  }),
  parseHTML: () => [{ tag: 'video' }],
  renderHTML: ({ node, HTMLAttributes }) => [
    'video',
    { ...HTMLAttributes, controls: '' },
    ...node.attrs.sources.map((source: Attributes) => ['source', source]),
  ],
})

const PHRASES = 'code, font, sub, sup'
const WITH_FORMAT = 'a, b, del, em, i, ins, s, strike, strong, u'
const ofPhrase = (element: HTMLElement) => attributesOf(element, element.matches('a') ? ['style'] : undefined)

/** One mark for all that a run of words can wear, so that they stay in each other as they came: the innermost wins. */
const Phrase = Mark.create({
  name: 'phrase',
  priority: 101,
  excludes: '',
  addAttributes: () => ({ tag: tagged(PHRASES, 'span'), ...kept(ofPhrase) }),
  parseHTML: () => [
    { tag: PHRASES },
    {
      tag: `span, ${WITH_FORMAT}`,
      priority: 60,
      consuming: false,
      getAttrs: (element) => Object.keys(ofPhrase(element)).length > 0 && null,
    },
    { style: 'font-weight=normal', clearMark: ({ type }) => type.name === 'bold' },
  ],
  renderHTML: ({ mark, HTMLAttributes }) => [mark.attrs.tag, HTMLAttributes, 0],
  /** No tool ends a raised or lowered run, so what is typed behind "m²" stands on the line. */
  onSelectionUpdate({ editor: { state, view } }) {
    const { empty, $from } = state.selection
    const ending = $from.marks().find((mark) => /^su[bp]$/.test(mark.attrs.tag))
    if (empty && ending && !ending.isInSet($from.nodeAfter?.marks ?? []))
      view.dispatch(state.tr.removeStoredMark(ending))
  },
})

const withTags = (mark: Mark, usual: string, others: string) =>
  mark.extend({
    addAttributes: () => ({ tag: tagged(others, usual) }),
    parseHTML() {
      return [{ tag: others }, ...(this.parent?.() ?? [])]
    },
    renderHTML: (written) => [written.mark.attrs.tag, 0],
  })

const widened: Record<string, (extension: AnyExtension) => AnyExtension> = {
  underline: (mark) => withTags(mark as Mark, 'u', 'ins'),
  strike: (mark) => withTags(mark as Mark, 's', 'del'),
  listItem: (node) => (node as Node).extend({ content: 'block+' }),
}
const Basics = StarterKit.extend({
  addExtensions() {
    return this.parent!().map((extension) => widened[extension.name]?.(extension) ?? extension)
  },
})

function elementOf(markup: string): Element {
  const template = document.createElement('template')
  template.innerHTML = markup
  const element = template.content.firstElementChild!
  element.setAttribute('contenteditable', 'false')
  return element
}

/** Caption and columns are shown, but not edited. */
const PlainTable = Table.extend({
  addAttributes() {
    const frame: Attribute = {
      default: [],
      rendered: false,
      parseHTML: ({ children }) =>
        [...children].filter((part) => part.matches('caption, colgroup')).map((part) => part.outerHTML),
    }
    return { ...this.parent?.(), frame }
  },
  parseHTML: () => [{ tag: 'table' }, { tag: 'caption', ignore: true }],
  renderHTML: ({ node, HTMLAttributes }) => ['table', HTMLAttributes, ...node.attrs.frame.map(elementOf), ['tbody', 0]],
})

const LINES = ['paragraph', 'heading', 'line']
const CELLS = ['tableCell', 'tableHeader']
const OTHERS = 'blockquote box bulletList hardBreak horizontalRule image listItem orderedList pre table tableRow'
/** What the library's own nodes read and write themselves. */
const KNOWN = ['src', 'alt', 'colspan', 'rowspan', 'start']
const unknownOf = ({ localName }: HTMLElement) =>
  localName === 'img' ? ['style'] : TAGS[localName]?.filter((name) => !KNOWN.includes(name))

/** The editor's tables are rows alone: each row remembers its head, body or foot. */
const group: Attribute = {
  parseHTML: ({ parentElement: part }) => part && JSON.stringify([part.localName, attributesOf(part)]),
  renderHTML: (attributes) => ({ 'data-group': attributes.group }),
}

const KeptAttributes = Extension.create({
  name: 'keptAttributes',
  addGlobalAttributes: () => [
    { types: LINES, attributes: kept((element) => attributesOf(element, undefined, AS_LINE_FORMAT)) },
    {
      types: [...CELLS, ...OTHERS.split(' ')],
      attributes: kept((element) => attributesOf(element, unknownOf(element))),
    },
    { types: ['tableRow'], attributes: { group } },
    // Nothing inside a link can take its line off
    {
      types: ['link'],
      attributes: kept(({ style }): Attributes =>
        style.textDecoration === 'none' ? { style: 'text-decoration: none' } : {},
      ),
    },
  ],
})

export const formats = [
  Basics.configure({ link: { openOnClick: false }, code: false, codeBlock: false, trailingNode: false }),
  TableKit.configure({ table: false }),
  PlainTable.configure({ View: null }),
  TextAlign.configure({ types: LINES }),
  box('line', 'inline*', false),
  box('box', 'block+', true),
  Pre,
  Video,
  Phrase,
  KeptAttributes,
]

function regroup(table: HTMLTableElement): void {
  const rows = [...table.rows]
  table.tBodies[0]?.remove()
  for (const part of table.children) part.removeAttribute('contenteditable')
  let current = ''
  for (const row of rows) {
    const own = row.dataset.group ?? '["tbody",{}]'
    if (own !== current) {
      const [tag, attributes] = JSON.parse(own) as [string, Attributes]
      const part = table.appendChild(table.ownerDocument.createElement(tag))
      for (const [name, value] of Object.entries(attributes)) part.setAttribute(name, value)
    }
    current = own
    delete row.dataset.group
    // The library's own note of what stands in the columns
    for (const cell of row.cells) cell.removeAttribute('colwidth')
    table.lastElementChild!.append(row)
  }
}

/** Blank lines and indents would vanish for whoever reads the text. */
function keepBlanks(body: HTMLElement): void {
  for (const line of body.querySelectorAll('p:empty')) line.textContent = '\u00a0'
  const texts = document.createTreeWalker(body, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const text = texts.currentNode as Text
    if (!text.parentElement?.closest('pre')) text.data = text.data.replace(/ (?= )/g, '\u00a0')
  }
}

/** The text as it is stored; "" while there is nothing in it. */
export function markupOf(editor: Editor): string {
  const { body } = new DOMParser().parseFromString(editor.getHTML(), 'text/html')
  body.querySelectorAll('table').forEach(regroup)
  keepBlanks(body)
  return body.textContent.trim() || body.querySelector('img, video') ? body.innerHTML : ''
}
