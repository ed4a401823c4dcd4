/*
 * Drives two signed-in phones through a random walk over three chats and checks that what one
 * writes is what the other receives. A seeded generator picks who moves and what he does, so a
 * seed repeats the same draws. Each step notes itself in `way`, and the steps that send, forward
 * or recall also keep `expected` up to date. What a person leaves unsent is kept per chat and
 * compared when he comes back. At the end both go online, and the messages stored in the two
 * browsers are compared with `expected`, regardless of order.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import type { StoredMessage } from '../src/wfc/proto/chats'
import { top, useApp } from './app'

/** Another walk, or a longer one: `SEED=7 STEPS=600 npx vitest run --project browser chatWalk`. */
const SEED = Number(process.env.SEED ?? 1)
const STEPS = Number(process.env.STEPS ?? 70)

const app = useApp()

/** Chats that both are in, by the mark that each text written there carries. */
const groups = { 项: '滨江三院迁建项目部', 材: '材料采购协调群' }
const ids = { 项: 'grp_binjiang_hospital', 材: 'grp_material' }
type Chat = '私' | keyof typeof groups
const chats: Chat[] = ['私', '项', '材']
const people = { 林远航: 'admin', 周敏: 'zhoumin', 马成: 'macheng', 所有人: '所有人' }
type Name = keyof typeof people

/** A message as its writer saw it, and as it has arrived. */
interface Said {
  from: string
  chat: Chat
  text: string
  quote: string
  called: string[]
}

interface Shown {
  id: string
  text: string
}

/** The same numbers for the same seed. */
function createDice(seed: number) {
  let state = seed
  // `| 0` keeps the state a 32-bit integer, and `>>> 0` makes the mixed number unsigned, so the
  // remainder lies between 0 and `sides` - 1 and can serve as an index. `sides` must be above
  // zero.
  const roll = (sides: number): number => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)
    return ((mixed ^ (mixed >>> 14)) >>> 0) % sides
  }
  return { roll, of: <T>(list: readonly T[]): T => list[roll(list.length)]! }
}

/**
 * One generator serves the choice of the person, of the step and of everything within it. A draw
 * added anywhere shifts those that follow, so an old seed then leads to another walk.
 */
const dice = createDice(SEED)
const way: string[] = []
const expected: Said[] = []
/**
 * Counts across both people and all chats, so that two written texts differ: `项12`, then `私13`.
 */
let written = 0

class Person {
  chat?: Chat
  online = true
  /** what he has left unsent in each chat */
  readonly left: Partial<Record<Chat, { text: string; quote: string }>> = {}

  constructor(
    readonly page: Page,
    readonly name: Name,
    readonly other: Name,
  ) {}

  /**
   * An arrow function, so that `arrived` can take it off the person and still call it.
   */
  readonly id = () => people[this.name]
  private readonly button = (name: string) => top(this.page).getByRole('button', { name, exact: true })
  private readonly field = () => top(this.page).getByRole('textbox', { name: '消息' })
  /** The texts that are drawn, oldest first. */
  private readonly texts = (): Promise<Shown[]> =>
    top(this.page)
      .getByRole('log')
      .locator('.message-row:has(.bubble.text)')
      .evaluateAll((rows) =>
        rows.map((row) => ({ id: row.id, text: row.querySelector<HTMLElement>('.bubble.text')!.innerText.trim() })),
      )
  private readonly bubble = ({ id }: Shown) => top(this.page).locator(`#${id} .bubble.text`)
  private readonly nameOf = (chat: Chat): string => (chat === '私' ? this.other : groups[chat])

  private async quote(): Promise<string> {
    const bar = top(this.page).locator('.message-input .quote')
    return (await bar.count()) ? (await bar.innerText()).trim() : ''
  }

  /** He finds what he has left there, and nothing of another chat. */
  private async arrive(chat: Chat) {
    this.chat = chat
    await top(this.page)
      .getByRole('heading', { name: new RegExp(`^${this.nameOf(chat)}`) })
      .waitFor()
    await expect.poll(() => this.texts().then(({ length }) => length)).toBeGreaterThan(0)
    const { text, quote } = this.left[chat] ?? { text: '', quote: '' }
    await expect
      .poll(() =>
        this.field()
          .inputValue()
          .then((value) => value.trimEnd()),
      )
      .toBe(text)
    // The quote may be gone after a return, but no other may stand in its place. `send` reads the
    // bar afresh, so `expected` is right in either case.
    expect(['', quote]).toContain(await this.quote())
  }
  private async leave() {
    // Has to run before anything navigates, as the field and the quote are read from the page on
    // top. Without a chat, `step` can only choose `open`.
    this.left[this.chat!] = { text: (await this.field().inputValue()).trimEnd(), quote: await this.quote() }
    this.chat = undefined
  }

  /**
   * Tells whether the action was offered, and closes the menu if not, so that callers can go on
   * either way.
   */
  private async menu(message: Shown, action: string): Promise<boolean> {
    await this.bubble(message).click({ button: 'right' })
    const item = this.page.getByRole('menuitem', { name: action })
    const isOffered = (await item.count()) > 0
    if (isOffered) await item.click()
    else await this.page.keyboard.press('Escape')
    return isOffered
  }
  /** one of the last messages */
  private readonly some = async (): Promise<Shown> => dice.of((await this.texts()).slice(-4))

  private async forwardTo(texts: string[]): Promise<string> {
    const chat = dice.of(chats)
    await top(this.page)
      .locator('.pick-row')
      .filter({ hasText: this.nameOf(chat), visible: true })
      .first()
      .click()
    await this.button('发送').click()
    // A forwarded text counts as the forwarder's own, without quote or mentions, even if it
    // contains an `@`.
    for (const text of texts) expected.push({ from: this.id(), chat, text, quote: '', called: [] })
    return `to ${this.nameOf(chat)}`
  }

  // --- steps; each tells what was done

  async open() {
    const chat = dice.of(chats)
    await top(this.page)
      .locator('.chat')
      .getByRole('heading', { name: this.nameOf(chat), exact: true })
      .click()
    await this.arrive(chat)
    return this.nameOf(chat)
  }
  async back() {
    await this.leave()
    await this.button('返回').click()
    await top(this.page).locator('.chat').first().waitFor()
  }
  async write() {
    // The mark tells in which chat it was written, and the blank at the end separates it from
    // whatever is typed next.
    const text = `${this.chat}${++written} `
    await this.field().pressSequentially(text)
    return text
  }
  async call() {
    if (this.chat === '私') return this.write()
    const name = dice.of<Name>([this.other, '马成', '所有人'])
    await this.field().pressSequentially('@')
    await this.page.locator('.mention-picker .pick-row').filter({ hasText: name }).click()
    await this.page.locator('.mention-picker').waitFor({ state: 'hidden' })
    return name
  }
  async quoteOne() {
    await this.menu(await this.some(), '引用')
    return this.quote()
  }
  async send() {
    const text = (await this.field().inputValue()).trim()
    if (!text) return this.write()
    const called = Object.entries(people).flatMap(([name, id]) => (text.includes(`@${name}`) ? id : []))
    expected.push({ from: this.id(), chat: this.chat!, text, quote: await this.quote(), called })
    await this.button('发送').click()
    await expect.poll(() => this.field().inputValue()).toBe('')
    return text
  }
  async recall() {
    const mine = expected.findLastIndex(({ from, chat }) => from === this.id() && chat === this.chat)
    // If he has sent nothing here, `mine` is -1, the text compared is undefined, and no message
    // matches.
    const message = (await this.texts()).findLast(({ text }) => text === expected[mine]?.text)
    if (!message) return 'nothing'
    const lines = top(this.page).getByText('你撤回了一条消息')
    const before = await lines.count()
    if (!(await this.menu(message, '撤回'))) return 'too late'
    const refused = this.page.getByText('没有撤回')
    // With two such lines before, `nth(2)` is the new third one. Either that line or the refusal
    // ends the wait, and only the line takes the text out of `expected`.
    await lines.nth(before).or(refused).first().waitFor()
    if (await refused.count()) return 'not connected yet'
    expected.splice(mine, 1)
    if (dice.roll(2)) return message.text
    await lines.last().getByRole('button', { name: '重新编辑' }).click()
    return `${message.text}, and writes it again`
  }
  async forward() {
    const message = await this.some()
    if (!(await this.menu(message, '转发'))) return 'nothing'
    return `${message.text} ${await this.forwardTo([message.text])}`
  }
  async tick() {
    const [first, second] = [await this.some(), await this.some()]
    await this.menu(first, '多选')
    if (second.id !== first.id) await this.bubble(second).click()
    // Read from the screen again, so the texts go in the order in which they stand there, not in
    // that of the ticks. `项3` and `项4` merged are expected as the one text `项3 项4`, otherwise as
    // two.
    const texts = (await this.texts()).filter(({ id }) => [first.id, second.id].includes(id)).map(({ text }) => text)
    const how = dice.of(['逐条转发', '合并转发', '取消'])
    await this.button(how).click()
    if (how === '取消') return how
    return `${how} ${texts} ${await this.forwardTo(how === '合并转发' ? [texts.join(' ')] : texts)}`
  }
  async face() {
    const faces = top(this.page).getByRole('log').getByRole('button', { name: this.other, exact: true })
    if (!(await faces.count())) return 'nothing'
    await this.leave()
    await faces.last().click()
    await this.button('发消息').click()
    await this.arrive('私')
  }
  async member() {
    if (this.chat === '私') return this.face()
    await this.leave()
    await this.button('详情').click()
    await top(this.page).locator('.person .pick-row').filter({ hasText: this.other }).click()
    await this.arrive('私')
  }
  async line() {
    this.online = !this.online
    await this.page.context().setOffline(!this.online)
    return this.online ? 'up' : 'down'
  }

  async step() {
    // Repeated names weigh more: `write` has 2 chances in 8 offline and 2 in 17 online. `line` has
    // to stay in this list, or nobody who went offline could come back during the walk.
    const always = ['write', 'write', 'send', 'send', 'quoteOne', 'quoteOne', 'back', 'line'] as const
    const withLine = ['call', 'call', 'recall', 'recall', 'forward', 'tick', 'face', 'member', 'member'] as const
    const name = this.chat ? dice.of(this.online ? [...always, ...withLine] : always) : 'open'
    // Pushed before the step runs, so a step that fails is the last in the report. Afterwards the
    // entry is replaced by one with its result.
    way.push(`${this.name} ${name}`)
    const told = await this[name]()
    if (told) way.push(`${way.pop()}: ${told}`)
  }
}

/** What has come to somebody's phone from the other since then. */
async function arrived({ page, id }: Person, since: number): Promise<Said[]> {
  const messages = await page.evaluate(
    (name) =>
      new Promise<StoredMessage[]>((resolve) => {
        const opening = indexedDB.open(name)
        opening.onsuccess = () => {
          const reading = opening.result.transaction('messages').objectStore('messages').getAll()
          reading.onsuccess = () => {
            opening.result.close()
            resolve(reading.result)
          }
        }
      }),
    `korvane-im-${id()}`,
  )
  return messages.flatMap(({ direction, timestamp, from, conversation, content }) => {
    const { type, searchableContent, binaryContent, mentionedType, mentionedTargets = [] } = content
    if (!direction || timestamp < since || !searchableContent) return []
    const { quote } = type === 1 && binaryContent ? JSON.parse(Buffer.from(binaryContent, 'base64').toString()) : {}
    // A target that is neither group means the private chat. The quote is put together the way the
    // bar shows it, as `expected` holds the bar's text. The keys need the same order as there,
    // because `sorted` compares JSON strings.
    return {
      from,
      chat: chats.find((chat) => chat !== '私' && ids[chat] === conversation.target) ?? '私',
      text: searchableContent.trim(),
      quote: quote ? `${quote.n}: ${quote.d}`.trim() : '',
      called: [...mentionedTargets, ...(mentionedType === 2 ? ['所有人'] : [])],
    }
  })
}

/**
 * Sorting makes the order of arrival irrelevant but keeps duplicates, so a text that arrives twice
 * fails the comparison.
 */
const sorted = (said: Said[]) => said.map(({ called, ...rest }) => JSON.stringify([rest, called.toSorted()])).sort()

it('two people write in several chats, and each text arrives once, where and as its writer saw it', async () => {
  const since = Date.now()
  const pages = await Promise.all([app.signedIn('admin'), app.signedIn('zhoumin')])
  const [lin, zhou] = [new Person(pages[0], '林远航', '周敏'), new Person(pages[1], '周敏', '林远航')]
  try {
    for (let i = 0; i < STEPS; i++) await dice.of([lin, zhou]).step()
    // What was written offline can only arrive once its writer is back. `line` toggles, so it must
    // not be called for somebody who is online.
    for (const person of [lin, zhou]) if (!person.online) await person.line()
    await expect
      .poll(async () => sorted([...(await arrived(lin, since)), ...(await arrived(zhou, since))]))
      .toEqual(sorted(expected))
  } catch (error) {
    throw new Error(`SEED=${SEED} STEPS=${STEPS}\n${way.join('\n')}`, { cause: error })
  }
})
