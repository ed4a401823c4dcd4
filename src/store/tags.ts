/*
 * Keeps the visited pages and the current one as Pinia state and mirrors both into session
 * entries, from which a new store starts. The actions change the list through setList, which works
 * out the close marks afresh. Only ADD_TAG moves the current page; the deleting actions leave it
 * as it is.
 */
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { website } from '@/config'
import { diff } from '@/util/validate'
import { getStore, setStore } from './entries'

interface Tag {
  label?: string
  /** page path */
  value: string
  params?: unknown
  query?: unknown
  group?: unknown[]
  close?: boolean
}

/** The pages that the user visited. */
export const useTagsStore = defineStore('tags', () => {
  const tagWel: Tag = website.fistPage
  const tagList = ref(getStore<Tag[]>({ name: 'tagList' }) ?? [])
  const tag = ref(getStore<Tag>({ name: 'tag' }) ?? { label: '', value: '', params: '', query: '', group: [] })

  const isFixed = ({ value }: Tag): boolean => !website.isFirstPage && value === tagWel.value

  // Marks depend on the whole list, so each change recomputes them: one page gets false, two get
  // true unless one is fixed.
  function setList(tags: Tag[]): void {
    tagList.value = tags.map((one) => ({ ...one, close: tags.length > 1 && !isFixed(one) }))
    setStore({ name: 'tagList', content: tagList.value, type: 'session' })
  }

  /** The close mark is the list's own. */
  const same = (a: Tag, b: Tag): boolean => diff({ ...a, close: undefined }, { ...b, close: undefined })

  function ADD_TAG(next: Tag): void {
    // Set even when the page is listed already, since going back to it must still make it current.
    tag.value = next
    setStore({ name: 'tag', content: next, type: 'session' })
    if (!tagList.value.some((one) => same(one, next))) setList([...tagList.value, next])
  }

  const DEL_TAG = (gone: Tag): void => setList(tagList.value.filter((one) => !same(one, gone)))
  const DEL_ALL_TAG = (): void => setList([tagWel])
  const DEL_TAG_OTHER = (): void =>
    setList(tagList.value.filter((one) => one.value === tag.value.value || isFixed(one)))

  return { tagWel, tagList, tag, ADD_TAG, DEL_TAG, DEL_ALL_TAG, DEL_TAG_OTHER }
})
