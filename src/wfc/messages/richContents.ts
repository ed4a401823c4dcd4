/*
 * Defines two contents that are shown as cards: a list of articles and a notice with a title, a
 * description and further data. The articles are nested objects, so their content builds and
 * parses its JSON itself in `encode` and `decode`. The notice only describes in `wire` where its
 * fields stand in the payload.
 */
import type { MessagePayload } from '../model/messagePayload'
import { utf8_to_b64 } from '../util/base64'
import { MessageContent, NotificationMessageContent } from './messageContent'
import { MessageContentType } from './types'
import { decodeObjectText, parseObject, readRecord, value, type Entries, type WireOf } from './wire'

/**
 * Used for reading only; `toJson` writes the same keys by hand, so the two must change together.
 * Plain entries are read as text, so an id of 7 becomes '7' and an object there throws, while `rr`
 * is taken unchanged.
 */
const articleKeys: Entries<keyof Article> = {
  id: 'articleId',
  cover: 'cover',
  title: 'title',
  url: 'url',
  rr: ['readReport', value],
}

export class Article {
  articleId?: string
  cover?: string
  title?: string
  url?: string
  readReport?: unknown

  static fromJson(record: unknown): Article {
    // A missing `top` ends here too, and the failed decode then makes `readContent` show the
    // message as unknown.
    if (typeof record !== 'object' || !record) throw new TypeError('an article was expected')
    const article = new Article()
    readRecord(article, articleKeys, record)
    return article
  }

  toJson(): object {
    const { articleId, cover, title, url, readReport } = this
    return { id: articleId, cover, title, url, rr: readReport }
  }
}

export class ArticlesMessageContent extends MessageContent {
  topArticle = new Article()
  subArticles?: Article[]

  constructor() {
    super(MessageContentType.Articles)
  }

  override digest(): string {
    return this.topArticle.title ?? ''
  }

  override encode(): MessagePayload {
    // Without sub-articles this is undefined, and `JSON.stringify` leaves the key out.
    const subArticles = this.subArticles?.map((article) => article.toJson())
    const json = JSON.stringify({ top: this.topArticle.toJson(), subArticles })
    return { ...super.encode(), binaryContent: utf8_to_b64(json) }
  }

  override decode(payload: MessagePayload): void {
    super.decode(payload)
    const { top, subArticles } = parseObject(decodeObjectText(payload.binaryContent))
    this.topArticle = Article.fromJson(top)
    // Anything but an array leaves the field unset, but a single bad entry throws and fails the
    // whole content. `fromJson` is passed unbound, so it must not use `this`.
    if (Array.isArray(subArticles)) this.subArticles = subArticles.map(Article.fromJson)
  }
}

/** A notice of the business back end. `extra` holds the record that its card shows and opens. */
export class RichNotificationMessageContent extends NotificationMessageContent {
  title = ''
  desc = ''
  remark?: string
  datas?: unknown
  exName?: string
  exPortrait?: string
  exUrl?: string
  appId?: string
  data?: unknown

  constructor() {
    super(MessageContentType.Rich_Notification)
  }

  /**
   * The record is not marked `optional`, so a notice without `binaryContent` cannot be read.
   * `datas` and `data` use `value` because they may be objects, which the default text form
   * rejects.
   */
  protected override wire(): WireOf<RichNotificationMessageContent> {
    return {
      pushContent: 'title',
      content: 'desc',
      binaryContent: {
        remark: 'remark',
        exName: 'exName',
        exPortrait: 'exPortrait',
        exUrl: 'exUrl',
        appId: 'appId',
        datas: ['datas', value],
        data: ['data', value],
      },
    }
  }

  formatNotification(): string {
    return this.title
  }
}
