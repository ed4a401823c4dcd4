import { shallowRef } from 'vue'
import { onDrag } from '@/components/drag'
import { vibrate } from '@/platform/device'
import { toast } from '@/platform/dialog'
import {
  conflicts,
  dragEnd,
  dragStart,
  moveBy,
  proposalAt,
  settled,
  type Day,
  type Held,
  type Slots,
} from './timetable'

/** A new booking in the making. `unit` is the height of a slot in px; `ask` runs when it is tapped. */
export function useProposal(day: () => Day, unit: () => number, ask: (slots: Slots) => void) {
  const proposal = shallowRef<Held>()

  /** Proposes so many slots around the tapped one, or takes back what was proposed. */
  function propose(slot: number, length: number): void {
    const slots = proposal.value ? undefined : proposalAt(slot, length, day())
    proposal.value = slots && settled(slots)
  }

  function hold(next: Held | undefined): void {
    if (!next) return
    if (next.start !== proposal.value?.start || next.end !== proposal.value.end) vibrate()
    proposal.value = next
  }
  function drop(): void {
    if (!proposal.value) return
    vibrate()
    proposal.value = settled(proposal.value)
  }

  const stretch = (how: typeof dragStart) =>
    onDrag(() => {
      const from = proposal.value!
      return { move: (_, y) => hold(how(from, y / unit(), day())), end: drop }
    })

  const move = onDrag(() => {
    const from = proposal.value!
    return {
      move: (_, y) => hold(moveBy(from, y / unit(), day())),
      end(cancelled) {
        if (!proposal.value) return
        if (proposal.value.top === from.top) {
          if (!cancelled) ask(proposal.value)
        } else if (conflicts(proposal.value, day().bookings)) {
          vibrate()
          toast('会议冲突')
          proposal.value = undefined
        } else drop()
      },
    }
  })

  return { proposal, propose, move, stretchUp: stretch(dragStart), stretchDown: stretch(dragEnd) }
}
