/*
 * Turns a process definition into BPMN XML that holds both the flow and its drawing. The nodes
 * become flows and elements first, then each element gets a level and a place, and the XML is
 * written from these shapes and flows. Nothing is kept between calls.
 */
import type { Definition } from './definitions'

const width = 180
const height = 64
const column = width + 60
const row = height + 60
const event = 36

interface Shape {
  id: string
  name: string
  tag: string
  x: number
  y: number
  width: number
  height: number
}

/**
 * The ampersand goes first; replaced later, it would turn a fresh "&lt;" into "&amp;lt;".
 */
const escape = (content: string) =>
  content.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;')

/** The process as BPMN 2.0 with its diagram, from top to bottom as it fits a phone. */
export function chartOf({ id, key, name, nodes }: Definition): string {
  const flows: [string, string][] = [['start', nodes[0].key]]
  for (const node of nodes) {
    // The set drops a key that stands in several groups, which would otherwise give two flows with
    // the same id.
    const next = [...new Set(node.next.flat()), ...node.notices.map((notice) => notice.key)]
    flows.push(...next.map((target): [string, string] => [node.key, target]))
    if (!node.next.length) flows.push([node.key, 'end'])
  }

  const tasks = [
    ...nodes.map((node) => ({ id: node.key, name: node.name, tag: 'userTask' })),
    ...nodes.flatMap((node) => node.notices).map((notice) => ({ id: notice.key, name: notice.name, tag: 'sendTask' })),
  ]
  const elements = [
    { id: 'start', name: '开始', tag: 'startEvent' },
    ...tasks,
    { id: 'end', name: '结束', tag: 'endEvent' },
  ]
  const depth = new Map<string, number>([['start', 0]])
  // Longest way from the start, so a node lies below all that lead to it: with flows 3→4, 3→5,
  // 3→6, 4→6 and 5→6, node 6 comes to level 5 and not 4. One pass per element is enough for any
  // order of flows without a loop.
  for (const _ of elements) {
    for (const [from, to] of flows) depth.set(to, Math.max(depth.get(to) ?? 0, (depth.get(from) ?? 0) + 1))
  }
  const shapes = elements.map((element): Shape => {
    const level = elements.filter((other) => depth.get(other.id) === depth.get(element.id))
    const size = element.tag.endsWith('Event') ? { width: event, height: event } : { width, height }
    // Centres the level on x = 400: one element sits at 400, two at 280 and 520, which leaves a
    // gap for a line straight down the middle.
    const center = 400 + (level.indexOf(element) - (level.length - 1) / 2) * column
    return { ...element, ...size, x: center - size.width / 2, y: 40 + (depth.get(element.id) ?? 0) * row }
  })
  const shape = (wanted: string) => shapes.find((one) => one.id === wanted)!

  const edge = ([from, to]: [string, string]) => {
    const a = shape(from)
    const b = shape(to)
    const [x1, x2] = [a.x + a.width / 2, b.x + b.width / 2]
    const [y1, y2] = [a.y + a.height, b.y]
    const bend = y2 - 24
    // A sideways line turns 24 above its target, in the gap between rows: from (400, 476) by (400,
    // 512) and (280, 512) to (280, 536).
    const points = x1 === x2 ? [[x1, y1], [x2, y2]] : [[x1, y1], [x1, bend], [x2, bend], [x2, y2]] // prettier-ignore
    return `      <bpmndi:BPMNEdge id="edge_${from}_${to}" bpmnElement="flow_${from}_${to}">
${points.map(([x, y]) => `        <omgdi:waypoint x="${x}" y="${y}" />`).join('\n')}
      </bpmndi:BPMNEdge>`
  }

  // Flow ids here must keep the pattern that edge writes into bpmnElement, or the lines lose their
  // flows.
  return `<?xml version="1.0" encoding="UTF-8"?>
<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI" xmlns:omgdc="http://www.omg.org/spec/DD/20100524/DC" xmlns:omgdi="http://www.omg.org/spec/DD/20100524/DI" xmlns:activiti="http://activiti.org/bpmn" id="definitions_${id}" targetNamespace="korvane">
  <process id="${key}" name="${escape(name)}" isExecutable="true">
${shapes.map(({ id, name, tag }) => `    <${tag} id="${id}" name="${escape(name)}"${tag === 'userTask' ? ` activiti:formKey="${key}"` : ''} />`).join('\n')}
${flows.map(([from, to]) => `    <sequenceFlow id="flow_${from}_${to}" sourceRef="${from}" targetRef="${to}" />`).join('\n')}
  </process>
  <bpmndi:BPMNDiagram id="diagram_${id}">
    <bpmndi:BPMNPlane id="plane_${id}" bpmnElement="${key}">
${shapes.map(({ id, tag, x, y, width, height }) => `      <bpmndi:BPMNShape id="shape_${id}" bpmnElement="${id}"><omgdc:Bounds x="${x}" y="${y}" width="${width}" height="${height}" />${tag.endsWith('Event') ? `<bpmndi:BPMNLabel><omgdc:Bounds x="${x + width + 8}" y="${y + 9}" width="32" height="18" /></bpmndi:BPMNLabel>` : ''}</bpmndi:BPMNShape>`).join('\n')}
${flows.map(edge).join('\n')}
    </bpmndi:BPMNPlane>
  </bpmndi:BPMNDiagram>
</definitions>
`
}
