/*
 * Draws a picture into a buffer of raw pixels and wraps it as a PNG without an image library.
 * Everything is made of filled rectangles, and later ones cover earlier ones, so background comes
 * first and cranes last but for the stacks. The finished buffer then goes to the encoder, which
 * compresses it and adds the chunks PNG asks for.
 */
import { crc32, deflateSync } from 'node:zlib'

type Colour = [red: number, green: number, blue: number]

const width = 960
const height = 640

/** A building site as a PNG: sky, frames of concrete, a tower crane; the other view has stacks of material. */
export function drawSite(view: 0 | 1): Buffer {
  // A row is one filter byte and 960 pixels of three bytes, 2881 in total. The filter bytes stay
  // 0, which means unfiltered.
  const pixels = Buffer.alloc(height * (width * 3 + 1))
  // Cuts the rectangle to the picture. The crane at 760 needs this: its boom runs from 650 to
  // 1090, and columns past 959 would spill into the next row and its filter byte.
  const fill = (x: number, y: number, w: number, h: number, [red, green, blue]: Colour) => {
    for (let row = Math.max(0, y); row < Math.min(height, y + h); row++) {
      for (let column = Math.max(0, x); column < Math.min(width, x + w); column++) {
        const at = row * (width * 3 + 1) + 1 + column * 3
        pixels[at] = red
        pixels[at + 1] = green
        pixels[at + 2] = blue
      }
    }
  }
  // The sky grows paler towards the horizon: red goes from 150 to 228. Fractions are dropped when
  // written, and the values must stay below 256 or they wrap.
  for (let y = 0; y < 470; y++) fill(0, y, width, 1, [150 + y / 6, 186 + y / 9, 222 + y / 16])
  fill(0, 470, width, 170, [176, 158, 134])
  const frame = (x: number, floors: number, bays: number) => {
    for (let floor = 0; floor < floors; floor++) {
      // Storeys are 52 high and grow upwards from the ground at 470, so the lowest starts at 418.
      const y = 470 - (floor + 1) * 52
      fill(x, y, bays * 64 + 10, 9, [148, 150, 154])
      for (let bay = 0; bay <= bays; bay++) fill(x + bay * 64, y, 10, 52, [164, 166, 170])
      // The top two storeys keep open bays: of seven, the lower five are filled.
      if (floor < floors - 2)
        for (let bay = 0; bay < bays; bay++) fill(x + bay * 64 + 10, y + 9, 54, 43, [98, 112, 128])
    }
  }
  const crane = (x: number, top: number) => {
    for (let y = top; y < 470; y += 14) fill(x, y, 14, 4, [214, 146, 32])
    fill(x, top, 3, 470 - top, [228, 158, 38])
    fill(x + 11, top, 3, 470 - top, [228, 158, 38])
    fill(x - 110, top + 14, 440, 7, [228, 158, 38])
    fill(x - 110, top + 18, 34, 30, [120, 122, 128])
    fill(x + 236, top + 20, 2, 96, [70, 72, 78])
  }
  if (view === 0) {
    frame(90, 7, 5)
    frame(520, 5, 5)
    crane(452, 40)
  } else {
    frame(560, 4, 5)
    crane(760, 110)
    // The last stack ends at 548, just left of the building at 560. Bars rise in steps of 9 from
    // 560 to 488 and get lighter.
    for (let stack = 0; stack < 5; stack++) {
      for (let bar = 0; bar < 9; bar++) fill(40 + stack * 104, 560 - bar * 9, 92, 6, [132 + bar * 4, 86 + bar * 3, 62])
    }
  }
  return encode(pixels)
}

function encode(pixels: Buffer): Buffer {
  const head = Buffer.alloc(13)
  head.writeUInt32BE(width, 0)
  head.writeUInt32BE(height, 4)
  // Eight bits per channel and colour type 2, plain RGB, which must match the three bytes per
  // pixel above; the zeros are the standard compression and filter methods and no interlacing.
  head.set([8, 2, 0, 0, 0], 8)
  // The length covers the data alone, while the checksum covers the type as well. One buffer holds
  // both numbers and is split around the body.
  const chunk = (type: string, data: Buffer) => {
    const body = Buffer.concat([Buffer.from(type), data])
    const frame = Buffer.alloc(8)
    frame.writeUInt32BE(data.length, 0)
    frame.writeUInt32BE(crc32(body), 4)
    return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)])
  }
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', head),
    chunk('IDAT', deflateSync(pixels)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}
