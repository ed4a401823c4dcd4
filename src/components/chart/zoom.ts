/*
 * Importing it registers both zoom components with ECharts; it exports nothing.
 */
import { DataZoomInsideComponent, DataZoomSliderComponent } from 'echarts/components'
import { use } from 'echarts/core'

use([DataZoomInsideComponent, DataZoomSliderComponent])
