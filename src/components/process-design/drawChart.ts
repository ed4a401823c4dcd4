import Viewer from 'bpmn-js/lib/Viewer'
import 'bpmn-js/dist/assets/diagram-js.css'
import type Canvas from 'diagram-js/lib/core/Canvas'
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry'
import type { Connection } from 'diagram-js/lib/model/Types'
import type { ProcessChart } from '@/api/activiti/process'
import { findLastIndex } from '@/util/list'

const MARGIN = 16
/** Smaller than this its words cannot be read: then it scrolls. */
const SMALLEST = 0.85

/** Draws a process into the element and shows how far the document has come. */
export async function drawChart(container: HTMLElement, { xml, tasks }: ProcessChart): Promise<Viewer> {
  const viewer = new Viewer({ container, textRenderer: { defaultStyle: { fontFamily: 'inherit', fontSize: 14 } } })
  await viewer.importXML(xml)
  const canvas = viewer.get<Canvas>('canvas')
  const elements = viewer.get<ElementRegistry>('elementRegistry')

  const mark = (id: string, name: string) => elements.get(id) && canvas.addMarker(id, name)
  for (const { sourceNodeKey, nodeKey } of tasks) {
    mark(sourceNodeKey, 'passed')
    mark(nodeKey, 'passed')
    const ways: Connection[] = elements.get(sourceNodeKey)?.outgoing ?? []
    for (const { id, target } of ways) if (target?.id === nodeKey) mark(id, 'passed')
  }
  // The last move may have gone to several nodes at once. Whether it still waits there the steps do not say
  const lastMove = findLastIndex(tasks, (step) => step.sourceNodeKey !== tasks.at(-1)?.sourceNodeKey) + 1
  for (const { nodeKey } of tasks.slice(lastMove)) mark(nodeKey, 'current')

  const { x, y, width, height } = canvas.viewbox().inner
  const scale = Math.max(SMALLEST, Math.min(1, container.clientWidth / (width + 2 * MARGIN)))
  const room = { width: Math.max(container.clientWidth / scale, width + 2 * MARGIN), height: height + 2 * MARGIN }
  container.style.minWidth = `${room.width * scale}px`
  container.style.height = `${room.height * scale}px`
  canvas.resized()
  canvas.viewbox({ ...room, x: x - (room.width - width) / 2, y: y - MARGIN })
  container.querySelector('.current')?.scrollIntoView({ block: 'nearest', inline: 'center' })
  return viewer
}
