/*
 * Finds the picture of a conversation and, for a group that has none, composes it from its
 * members' portraits. The group path picks up to nine members, shares the merge through a
 * short-lived map and has mergeImages draw the tiles on a 64-pixel canvas. fileFromDataUri stands
 * apart: it turns a data address into a File.
 */
import { ConversationType, type Conversation } from '../model/conversation'
import { GroupMemberType } from '../model/groupInfo'
import { names } from '../names'

const SIDE = 64
const GAP = 1
const KEPT_FOR = 10_000

/** How many portraits stand in each row, by their number. */
const rowsOf: Record<number, number[]> = {
  2: [2],
  3: [1, 2],
  4: [2, 2],
  5: [2, 3],
  6: [3, 3],
  7: [1, 3, 3],
  8: [2, 3, 3],
  9: [3, 3, 3],
}

/**
 * Holds promises rather than results, so callers that ask while a merge is under way share it.
 */
const merged = new Map<string, Promise<string>>()

/** The picture of a conversation; empty when there is none, and its name must do. */
export async function getConversationPortrait({ type, target }: Conversation): Promise<string> {
  if (type === ConversationType.Single) return names().getUserInfo(target, false).portrait
  if (type !== ConversationType.Group) return ''
  return names().getGroupInfo(target, false).portrait || groupPortrait(target)
}

function groupPortrait(groupId: string): Promise<string> {
  const known = merged.get(groupId)
  if (known) return known
  const members = names().getGroupMembers(groupId, false)
  const present = members.filter(({ type }) => type !== GroupMemberType.Removed).slice(0, 9)
  const portrait = mergeImages(present.map((member) => member.getPortrait()))
  merged.set(groupId, portrait)
  // After ten seconds the next call merges anew, so changed members or portraits show up.
  setTimeout(() => merged.delete(groupId), KEPT_FOR)
  return portrait
}

type MergeSource = string | { src: string; opacity?: number }

/** Up to nine pictures in one, as a data address; empty when fewer than two can be loaded. */
export async function mergeImages(
  sources: (MergeSource | null | undefined)[] = [],
  { format = 'image/png', quality = 0.92 } = {},
): Promise<string> {
  const load = async (source: MergeSource) => {
    const { src, opacity = 1 } = typeof source === 'string' ? { src: source } : source
    return { picture: await loadImage(src), opacity }
  }
  // With allSettled a picture that fails to load drops out and the others keep their order.
  const loaded = await Promise.allSettled(
    sources
      .flatMap((source) => source || [])
      .slice(0, 9)
      .map(load),
  )
  const pictures = loaded.flatMap((result) => (result.status === 'fulfilled' ? [result.value] : []))
  // Chosen by how many pictures loaded, not how many were asked for: 0 and 1 have no entry.
  const rows = rowsOf[pictures.length]
  if (!rows) return ''

  const canvas = document.createElement('canvas')
  canvas.width = SIDE
  canvas.height = SIDE
  const surface = canvas.getContext('2d')
  if (!surface) return ''
  surface.fillStyle = '#CCCCCC'
  surface.fillRect(0, 0, SIDE, SIDE)

  // Three cells of 20 with two gaps take 62 of the 64 pixels, and so do two of 30.5 with one gap.
  const cell = pictures.length > 4 ? 20 : 30.5
  // Centres a run of cells: two of 30.5 start at (64 - 61 - 1) / 2 = 1, a single one at 16.75.
  const start = (count: number): number => (SIDE - count * cell - (count - 1) * GAP) / 2
  rows.forEach((count, row) => {
    for (let column = 0; column < count; column++) {
      const x = start(count) + column * (cell + GAP)
      const y = start(rows.length) + row * (cell + GAP)
      // The counts in each entry of rowsOf add up to its key, so the queue cannot run out.
      const { picture, opacity } = pictures.shift()!
      surface.globalAlpha = opacity
      const { naturalWidth: width, naturalHeight: height } = picture
      const side = Math.min(width, height)
      // Cuts out the largest centred square: a picture of 100 by 60 is read from x = 20, 60 wide.
      surface.drawImage(picture, (width - side) / 2, (height - side) / 2, side, side, x, y, cell, cell)
    }
  })
  return canvas.toDataURL(format, quality)
}

export async function loadImage(source: string): Promise<HTMLImageElement> {
  const image = new Image()
  // Has to precede src. A picture fetched from another origin without CORS would taint the canvas,
  // and toDataURL would throw.
  image.crossOrigin = 'anonymous'
  image.src = source
  await image.decode()
  return image
}

export function fileFromDataUri(dataUri: string, fileName: string): File {
  const comma = dataUri.indexOf(',')
  // "data:image/png;base64,..." gives image/png; without a semicolon before the comma the type
  // stays undefined.
  const type = /:(.*?);/.exec(dataUri.slice(0, comma))?.[1]
  const bytes = Uint8Array.from(atob(dataUri.slice(comma + 1)), (letter) => letter.charCodeAt(0))
  return new File([bytes], fileName, { type })
}
