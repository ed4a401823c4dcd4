/*
 * Checks how picked people and the text work together: who is called on sending, what a draft
 * keeps, and whether its mentions survive the way back.
 */
import { expect, test } from 'vitest'
import { calledUsers, draftMentions, draftText, pickedOfDraft } from './mentions'

/**
 * Its uid equals the group id passed below, which is what marks it as everybody.
 */
const all = { key: '所有人', uid: 'group' }
const li = { key: '李国栋', uid: 'liguodong' }
const zhou = { key: '周敏', uid: 'zhoumin' }
const longer = { key: '周敏之', uid: 'zhouminzhi' }

test.each([
  ['请@李国栋 和@周敏 看一下', [li, zhou], 1, ['liguodong', 'zhoumin']],
  ['@李国栋 ', [li, zhou, li], 1, ['liguodong']],
  ['@所有人 @周敏 开会', [all, zhou], 2, ['zhoumin']],
  ['周敏说可以', [zhou], 0, []],
  ['@周敏之 请看', [zhou, longer], 1, ['zhouminzhi']],
])('"%s" calls whom it names', (text, picked, mentionedType, mentionedTargets) => {
  expect(calledUsers(text, picked, 'group')).toEqual({ mentionedType, mentionedTargets })
})

// Trailing spaces shrink to one behind the last picked name and vanish behind other words.
test.each([
  ['请看@李国栋  ', '请看@李国栋 '],
  ['请看@李国栋', '请看@李国栋'],
  ['@李国栋 请看  ', '@李国栋 请看'],
])('the draft of "%s" is "%s"', (text, stored) => expect(draftText(text, [zhou, li])).toBe(stored))

test('a draft keeps its mentions', () => {
  const text = '请@李国栋 和@所有人 看'
  const mentions = draftMentions(text, [li, all, zhou], 'group')
  expect(mentions.map(({ start, end }) => text.slice(start, end))).toEqual(['@李国栋', '@所有人'])
  // Stored without a key; pickedOfDraft puts in the current language's word, here 所有人.
  expect(mentions[1]).toMatchObject({ isMentionAll: true, key: undefined })
  expect(pickedOfDraft(mentions)).toEqual([li, all])
})
