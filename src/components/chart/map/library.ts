/*
 * Adds to ECharts what a map needs and registers its outlines under `COUNTRY`, the name by which
 * the configuration in `projectMap` refers to them; that has to happen before a map is drawn.
 */
import { EffectScatterChart, ScatterChart } from 'echarts/charts'
import { GeoComponent } from 'echarts/components'
import { registerMap, use } from 'echarts/core'
import { LabelLayout } from 'echarts/features'
import { COUNTRY, type District } from './projectMap'

use([GeoComponent, EffectScatterChart, ScatterChart, LabelLayout])

export type Outlines = Parameters<typeof registerMap>[1] & { features: { properties: District }[] }

export const registerCountry = (outlines: Outlines): void => registerMap(COUNTRY, outlines)
