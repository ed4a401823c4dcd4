/*
 * Draws a Leaflet map into an element and keeps it on a changing position. Mounting creates the
 * map, its tiles and two layers, one for pins and one for range circles; each change of position
 * recentres it and redraws both layers. Tile trouble is reported through failure, and unmounting
 * takes the map down.
 */
import * as L from 'leaflet'
import { MarkerClusterGroup } from 'leaflet.markercluster'
import 'leaflet/dist/leaflet.css'
import { onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import { tilesUrl } from '@/api/map'
import type { Position } from '@/platform/position'
import { mapStart, samplePoint } from '../places'

const ZOOM = 16

const at = ({ latitude, longitude }: Position): L.LatLngTuple => [latitude, longitude]

/**
 * The anchor [16, 30] puts the point at the middle of the 32 pixel icon's width, 2 pixels above
 * its lower edge; the tooltip is raised 28 pixels to clear the icon.
 */
const pin = (point: Position) =>
  L.marker(at(point), {
    icon: L.divIcon({
      className: 'map-pin',
      html: '<i class="i i-place"></i>',
      iconSize: [32, 32],
      iconAnchor: [16, 30],
    }),
    keyboard: false,
  }).bindTooltip('所在位置', { permanent: true, direction: 'top', offset: [0, -28] })

/**
 * The radius is in metres, so the circle keeps its true size on the ground at each zoom.
 */
const circle = (point: Position, radius: number) =>
  L.circle(at(point), { radius, weight: 2, fillOpacity: 0.1, className: 'map-circle', interactive: false })

const clusterGroup = () =>
  new MarkerClusterGroup({
    maxClusterRadius: 60,
    showCoverageOnHover: false,
    animate: false,
    // The icon shows how many pins it stands for, such as 2 when the user and the sample point lie
    // close together.
    iconCreateFunction: (cluster) =>
      L.divIcon({ className: 'map-cluster', html: String(cluster.getChildCount()), iconSize: [44, 44] }),
  })

/** Draws a map into the element and follows the position. */
export function useMap(
  canvas: Readonly<Ref<HTMLElement | null>>,
  position: () => Position | undefined,
  { circles, clusters }: { circles: boolean; clusters: boolean },
) {
  const failure = ref('')
  // The cluster group is a layer group, which its own types do not say in terms of this map library's
  const marks = clusters ? (clusterGroup() as unknown as L.LayerGroup) : L.layerGroup()
  const ranges = L.layerGroup()
  // Leaflet remembers the size of its element, so it has to be told when that changes. The
  // callback can name map before its declaration because observing starts only at mounting.
  const resized = new ResizeObserver(() => map?.invalidateSize())
  let map: L.Map | undefined

  const centre = () => void map?.setView(at(position() ?? mapStart), ZOOM)

  // Old pins and circles are cleared first, or they would pile up with each move. Without a
  // position the map returns to mapStart and both layers stay empty.
  function mark(here?: Position) {
    centre()
    marks.clearLayers()
    ranges.clearLayers()
    if (!here) return
    marks.addLayer(pin(here))
    if (samplePoint) marks.addLayer(pin(samplePoint))
    if (circles) ranges.addLayer(circle(here, 160))
    if (circles && samplePoint) ranges.addLayer(circle(samplePoint, 100))
  }

  function addTiles(to: L.Map) {
    try {
      // The handlers are attached before addTo, which starts the loading. A new round of loading
      // clears the message of an earlier one.
      L.tileLayer(tilesUrl())
        .on('loading', () => (failure.value = ''))
        .on('tileerror', () => (failure.value = '地图没有加载出来，请检查网络'))
        .addTo(to)
    } catch (error) {
      // A tilesUrl that throws costs the map its background only; mounting goes on and still draws
      // the pins.
      failure.value = (error as Error).message
    }
  }

  onMounted(() => {
    map = L.map(canvas.value!, { zoomControl: false, attributionControl: false, minZoom: 3, maxZoom: 18 })
    centre()
    addTiles(map)
    map.addLayer(ranges).addLayer(marks)
    // The watcher reacts to changes only, so a position known before mounting is drawn here.
    mark(position())
    resized.observe(canvas.value!)
  })
  watch(position, mark)
  onBeforeUnmount(() => {
    resized.disconnect()
    map?.remove()
    map = undefined
  })

  return { centre, failure }
}
