/*
 * Mounts the overlays beside a stand-alone screen and checks that the screen is inert exactly as
 * long as something waits. The second wait starts from within a component that appears when the
 * first answer arrives.
 */
import { createApp, defineComponent, h, nextTick, ref } from 'vue'
import { expect, it } from 'vitest'
import { whileLoading } from './dialog'
import Overlays from './Overlays.vue'

it('lets the pages go, also when a new wait begins while the mask of the last one falls', async () => {
  document.body.innerHTML = '<div id="app"></div>'
  const answers: (() => void)[] = []
  const answer = () => new Promise<void>((done) => answers.push(done))
  const opened = ref(false)
  const turned = ref(false)
  const Waiting = defineComponent(() => (void whileLoading('正在加载...', answer()), () => h('i')))
  const Page = () => turned.value && h(Waiting)
  createApp({ render: () => [h('div', { class: 'screen' }), opened.value && h(Page), h(Overlays)] }).mount('#app')
  const screen = document.querySelector<HTMLElement>('.screen')!
  opened.value = true
  await nextTick()

  const first = answer()
  void whileLoading('正在保存...', first)
  // Registered after the wait's own handler, so the second wait begins just as the first one ends.
  void first.then(() => (turned.value = true))
  await nextTick()
  for (const part of ['the first', 'the second']) {
    expect(screen.inert, part).toBe(true)
    answers.shift()!()
    // A timer runs after all pending promise callbacks, so Vue has redrawn by then.
    await new Promise((done) => setTimeout(done))
  }
  expect(screen.inert).toBe(false)
})
