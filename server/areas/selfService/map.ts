/*
 * Answers requests for map tiles, an address and nearby places by calculation from the request,
 * without touching a table. The same request therefore gives the same answer. Each route wraps its
 * result in an `Answer` and is registered with the same `open` option.
 */
import type { Context } from '../../core/context'
import { Answer, text, type Call } from '../../core/http'
import { page } from '../../core/query'
import { idOf } from '../../core/store'

/**
 * Order counts, as the index sets the distance. The split is at single white space, so a name may
 * hold no blank and a line no indentation, which would give empty names.
 */
const names = `滨江三院迁建工程项目部 望江路地铁站 滨江新区政务服务中心 云栖商务大厦 江州建材市场 滨江商品混凝土搅拌站
新区质量安全监督站 望江公园 江州银行滨江支行 滨江实验小学 望江花园 新区供电营业厅 江州市建筑设计院 滨江消防救援站`.split(
  /\s/,
)

/**
 * Turns metres into degrees: 111.32 metres make 0.001 degree.
 */
const METRES_PER_DEGREE = 111_320

/** Blocks between streets, here and there a park; the streets meet those of the next tile. */
function tile(x: number, y: number): string {
  const blocks = [0, 1, 2, 3].map((i) => {
    // A remainder of 0 makes a park: x = 1, y = 2, i = 0 gives 33. Since i * 5 leaves four
    // different remainders by 11, a tile has at most one.
    const fill = (x * 7 + y * 13 + i * 5) % 11 ? '#e9e7e1' : '#d3e8d0'
    // Column and row come from i, so block 3 runs from 134 to 250 both ways. The 6 units left at
    // the edge join the neighbour's 6 to a street.
    return `<rect x="${(i % 2) * 128 + 6}" y="${(i >> 1) * 128 + 6}" width="116" height="116" rx="5" fill="${fill}"/>`
  })
  // The lanes run from edge to edge at 64 and 192, and so continue in the next tile.
  const lanes = '<path d="M64 0v256M0 192h256" stroke="#fff" stroke-width="3"/>'
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256"><path d="M0 0h256v256H0z" fill="#fff"/>${blocks.join('')}${lanes}</svg>`
}

/** The same places lie around every position, the nearest first. */
function placesNear({ query }: Call) {
  const [latitude, longitude, radius] = [query.latitude, query.longitude, query.radius].map((n) => Number(text(n)))
  // A radius of 100 keeps the places at 30, 65 and 100 metres. A radius that is no number keeps
  // none.
  const places = names
    .map((name, i) => ({ name, metres: 30 + i * 35, bearing: i * 2.4 }))
    .filter(({ metres }) => metres <= radius)
    .map(({ name, metres, bearing }, i) => ({
      id: idOf(`place ${name}`),
      name,
      address: `江州市滨江新区望江路 ${88 + i * 6} 号`,
      latitude: latitude + (Math.cos(bearing) * metres) / METRES_PER_DEGREE,
      longitude: longitude + (Math.sin(bearing) * metres) / METRES_PER_DEGREE,
    }))
  return page(places, { current: text(query.page) })
}

/** Stands in for a map service, which knows nothing of logins and envelopes. */
export function installMap({ route }: Context): void {
  const open = { open: true }
  const picture = { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=3600' }
  // The zoom level plays no part in the picture.
  route('GET /map/tiles/:z/:x/:y', ({ params }) => new Answer(tile(Number(params.x), Number(params.y)), picture), open)
  route('GET /map/address', () => new Answer({ address: '江州市滨江新区望江路 86 号' }), open)
  route('GET /map/places', (call) => new Answer(placesNear(call)), open)
}
