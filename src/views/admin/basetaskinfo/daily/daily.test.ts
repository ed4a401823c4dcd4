/*
 * Pins down dailyRights by mode and by whether the user wrote the report.
 */
import { expect, it } from 'vitest'
import { dailyRights } from './daily'

// The last column lists the granted rights in the order in which dailyRights returns them, so
// reordering its keys breaks these rows.
it.each([
  ['who writes it', 'me', 'add', 'report saves'],
  ['its writer', 'me', 'view', 'report saves'],
  ['a dispatcher who answers', 'you', 'edit', 'reply saves'],
  ['a dispatcher who answers himself', 'me', 'edit', 'report reply saves'],
  ['anybody else', 'you', 'view', ''],
] as const)('lets %s change of a report what is his', (_, reportPersonId, mode, may) => {
  const rights = Object.entries(dailyRights({ reportPersonId }, mode, 'me'))
  expect(rights.flatMap(([right, given]) => (given ? right : [])).join(' ')).toBe(may)
})
