import { expect, test } from 'vitest'
import { layWall, WALL_GAP, wallColumnsOf } from './lay-wall.ts'

test.each([
  [[1, 1, 1], 2, [0, 1, 0]],
  // The heights are so close that the first column wins.
  [[1, 0.995, 1], 2, [0, 1, 0]],
  [[1, 1], 0.5, [0, 0]],
])('tiles of the heights %j in %f columns go to %j', (ratios, count, columns) => {
  expect(wallColumnsOf(ratios, count)).toEqual(columns)
})

test('all columns get the same height, the mean of their own', () => {
  // 300, 400 and 500 px high, and one column without a tile.
  const width = 4 * 100 + 3 * WALL_GAP
  const twoTiles = (400 - WALL_GAP) / 200
  const { height, places } = layWall([3, twoTiles, 5, twoTiles], [0, 1, 2, 1], 4, width)
  expect(height).toBe(400)
  const ends = places.map((place) => Math.round(place.y + place.height))
  expect([ends[0], ends[2], ends[3]]).toEqual([400, 400, 400])
})

test('a wall that has not been measured has no height', () => {
  expect(layWall([1, 2], [0, 1], 2, 0)).toEqual({
    columns: 2,
    columnWidth: 0,
    height: 0,
    places: [
      { column: 0, y: 0, height: 0 },
      { column: 1, y: 0, height: 0 },
    ],
  })
})
