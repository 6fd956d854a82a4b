import { expect, test } from 'vitest'
import { cropAspect } from './crop-shape.ts'
import { cropWindow } from './crop-window.ts'
import { CANVAS, cropDragged, cropFor, cropRatiosIn } from './crop.ts'
import { pictureFrame, pictureWindow } from './picture-frame.ts'

const free = { r: 'free', x: 100, y: 100, w: 200, h: 300 } as const
const square = { r: '1:1', x: 50, y: 100, w: 200, h: 200 } as const

test.each([
  ['9:16', { x: 0, y: 0, w: 360, h: 640 }],
  ['4:5', { x: 0, y: 95, w: 360, h: 450 }],
  ['1:1', { x: 0, y: 140, w: 360, h: 360 }],
  ['free', CANVAS],
] as const)('%s starts as the largest window', (r, window) => {
  expect(cropFor(r, null)).toEqual({ r, ...window })
  expect(cropFor('free', square)).toEqual({ ...square, r: 'free' })
})

test.each([
  ['past its other side', free, 'w', 500, 0, { x: 210, w: 90 }],
  ['off the frame', free, 'se', 500, 500, { w: 260, h: 540 }],
  ['inside the frame', free, 'move', -500, 20.4, { x: 0, y: 120, w: 200, h: 300 }],
  ['a square by its corner', square, 'se', 40, 10, { x: 50, y: 100, w: 240, h: 240 }],
  ['a square by the opposite corner', square, 'nw', -40, 10, { x: 10, y: 60, w: 240, h: 240 }],
  ['a square by its side, about its middle', square, 'e', 50, 0, { x: 50, y: 75, w: 250 }],
  ['a square as far as there is room', square, 'ne', 400, 0, { x: 50, y: 0, w: 300, h: 300 }],
  ['a square that stays large enough', square, 's', 0, -400, { w: 90, h: 90 }],
] as const)('drags %s', (_, crop, handle, dx, dy, expected) => {
  expect(cropDragged(crop, handle, dx, dy)).toMatchObject(expected)
})

test('a crop dragged to the edge of a picture shows nothing beyond the picture', () => {
  const frame = pictureFrame(1080, 1080)
  const { y, h } = cropDragged(cropFor('9:16', null, frame), 'n', 0, -500, frame)
  expect(y + h).toBeLessThanOrEqual(frame.y + frame.h)
})

test.each([
  [null, '9:16'],
  [square, '1:1'],
  [{ ...free, w: 160, h: 200 }, '4:5'],
  [{ ...free, w: 300, h: 200 }, '3:2'],
  [{ ...free, w: 320, h: 180 }, '16:9'],
])('names the shape of %j', (crop, name) => {
  expect(cropAspect(crop)).toBe(name)
})

test('a shape that would leave too little of a wide picture is not offered', () => {
  expect(cropRatiosIn(CANVAS)).toEqual(['9:16', '4:5', '1:1', 'free'])
  expect(cropRatiosIn(pictureFrame(1920, 600))).toEqual(['1:1', 'free'])
})

test('a crop keeps an even window of the video', () => {
  expect(cropWindow({ x: 10.2, y: 0, w: 300.1, h: 533.4 })).toEqual({
    x: 30,
    y: 2,
    w: 900,
    h: 1600,
  })
  expect(cropWindow(null)).toEqual({ x: 0, y: 0, w: 1080, h: 1920 })
})

test.each([
  ['a square', 800, 800, { x: 0, y: 140, w: 360, h: 360 }],
  ['a tall one', 500, 2000, { x: 100, y: 0, w: 160, h: 640 }],
  ['one of the frame’s own shape', 1080, 1920, CANVAS],
  ['a strip too flat to crop', 3000, 100, CANVAS],
  ['one whose size is not known', 0, Number.NaN, CANVAS],
])('a picture lies inside its frame: %s', (_, width, height, frame) => {
  expect(pictureFrame(width, height)).toEqual(frame)
})

test.each([
  [1080, 1350, { x: 0, y: 285, w: 1080, h: 1350 }],
  [800, 1201, { x: 0, y: 150, w: 1080, h: 1620 }],
  [1080, 1920, { x: 0, y: 0, w: 1080, h: 1920 }],
  [3000, 100, { x: 0, y: 0, w: 1080, h: 1920 }],
])('a picture of %i × %i that is not cropped keeps all of its pixels', (width, height, window) => {
  expect(pictureWindow(width, height)).toEqual(window)
})
