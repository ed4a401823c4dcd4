/*
 * Checks the conversion at two points: Beijing moves north by about 0.0014 degrees, while Paris,
 * outside China, comes back unchanged.
 */
import { expect, test } from 'vitest'
import { toGcj02 } from './position'

test.each([
  ['Beijing', [39.915, 116.404], [39.916404, 116.410244]],
  ['Paris', [48.8566, 2.3522], [48.8566, 2.3522]],
])('a satellite fix in %s as the map wants it', (_, [latitude, longitude], [north, east]) => {
  expect(toGcj02({ latitude, longitude })).toEqual({
    latitude: expect.closeTo(north, 5),
    longitude: expect.closeTo(east, 5),
  })
})
