import type { LibraryTextCaptions } from '@plivan/contract/records/library-text.ts'
import { expect, test } from 'vitest'
import { lineDragged, lineSplit, lineTrimmed } from './caption-lines.ts'
import { wordTimes } from './caption-words.ts'
import {
  captionsFromScript,
  chunksOf,
  linesFromScript,
  sharedLengths,
} from './captions-from-script.ts'
import { capsOf } from './read-captions.ts'

const look = { style: 'clean', k1: '#ffffff', k2: '#ffffff', fs: 30, y: 400 } as const
const caps: LibraryTextCaptions = {
  ...look,
  lines: [
    { id: 'line-1', start: 0, end: 2, text: 'Tea is ready' },
    { id: 'line-3', start: 2.5, end: 5, text: 'for you' },
  ],
}
const timesOf = ({ lines }: LibraryTextCaptions) => lines.map(({ start, end }) => [start, end])

test.each([
  ['Now $19.99. Order by 10:30, today!', ['Now $19.99', 'Order by 10:30 today']],
  ['Warm; all the way: up to the very last sip', ['Warm all the way up', 'to the very last sip']],
  ['Warm all the way and soft', ['Warm all the way', 'and soft']],
  ['Two cups, one pot, no agenda.', ['Two cups one pot', 'no agenda']],
  ['Eight hours of mist, a glow like a hallway', ['Eight hours of mist', 'a glow like a hallway']],
  ['You will want to', ['You will want to']],
  ['Warm hands\nMug, $28', ['Warm hands', 'Mug $28']],
  ['朝のお茶、ゆっくりと。売り切れる前に！', ['朝のお茶 ゆっくりと', '売り切れる前に']],
  ['“真好用！”她说。今晚8：00开售', ['“真好用！”她说', '今晚8：00开售']],
  ['  ', []],
])('cuts %j into lines', (script, chunks) => {
  expect(chunksOf(script)).toEqual(chunks)
})

test('short texts get the least time, the others share the rest by their length', () => {
  expect(sharedLengths(['Hi', 'abcdefghij', 'abcdefghijabcdefghij'], 6.6)).toEqual([0.6, 2, 4])
})

test('the lines of a script touch and leave both ends of the video free', () => {
  const lines = linesFromScript('Tea is ready. It is warm all the way. Come in.', 8)
  expect(lines.map(({ text }) => text)).toEqual([
    'Tea is ready',
    'It is warm all the way',
    'Come in',
  ])
  expect(lines[0]?.start).toBe(0.2)
  expect(lines.at(-1)?.end).toBe(7.8)
  expect(lines.slice(1).map(({ start }) => start)).toEqual(lines.slice(0, -1).map(({ end }) => end))
  // The video is too short for more lines.
  expect(linesFromScript('One. Two. Three.', 1)).toMatchObject([
    { start: 0.2, end: 0.8, text: 'One' },
  ])
  expect(linesFromScript('One. Two.', 0.5)).toMatchObject([{ start: 0, end: 0.5, text: 'One' }])
  expect(linesFromScript('', 5)).toMatchObject([{ text: '' }])
})

test('the captions of a cut video keep the words that are left, at the right time', () => {
  const saidIn = (...parts: [number, number][]) => {
    const clips = parts.map(([start, end], at) => ({ id: `c${at}`, in: start, out: end }))
    const { lines } = captionsFromScript('Tea is ready. It is warm. Half price.', 9, clips)
    return lines.map(({ text, start, end }) => [text, Math.round(start), Math.round(end)])
  }
  const [tea, warm, price] = [
    ['Tea is ready', 0, 3],
    ['It is warm', 3, 6],
    ['Half price', 6, 9],
  ]
  expect(saidIn([0, 4], [4, 9])).toEqual([tea, warm, price])
  expect(saidIn([0, 6])).toEqual([tea, warm])
  expect(saidIn([0, 3.4], [6, 9])).toEqual([tea, ['Half price', 3, 6]])
  // A cut close to the start of a line does not remove the line.
  expect(saidIn([6, 9], [0, 6])).toEqual([
    ['Half price', 0, 3],
    ['Tea is ready', 3, 6],
    ['It is warm', 6, 9],
  ])
})

test('a long word takes more time than a short one', () => {
  expect(wordTimes({ start: 1, end: 4, text: 'These are words' })).toEqual([
    [1, 2.125],
    [2.125, 2.875],
    [2.875, 4],
  ])
})

test('a split shares the words and finds an id that is free', () => {
  expect(lineSplit(caps, 'line-1', 1).lines).toEqual([
    { id: 'line-1', start: 0, end: 1, text: 'Tea is' },
    { id: 'line-4', start: 1, end: 2, text: 'ready' },
    caps.lines[1],
  ])
  expect(lineSplit(caps, 'line-1', 1.9)).toBe(caps)
})

test('a caption line can be dragged only up to its neighbours', () => {
  expect(timesOf(lineDragged(caps, 'line-3', 'start', -3, 8))).toEqual([
    [0, 2],
    [2, 5],
  ])
  expect(timesOf(lineDragged(caps, 'line-1', 'move', 9, 8))).toEqual([
    [0.5, 2.5],
    [2.5, 5],
  ])
  expect(timesOf(lineDragged(caps, 'line-3', 'end', 9, 8))).toEqual([
    [0, 2],
    [2.5, 8],
  ])
  expect(lineDragged(caps, 'line-1', 'start', -1, 8)).toBe(caps)
  expect(timesOf(lineTrimmed(caps, 'line-3', 'start', 4))).toEqual([
    [0, 2],
    [4, 5],
  ])
  expect(lineTrimmed(caps, 'line-3', 'start', 2.505)).toBe(caps)
})

test('stored captions lose only their broken lines', () => {
  expect(capsOf({ ...caps, lines: [...caps.lines, { id: 'x', start: 'now' }] })).toEqual(caps)
  expect(capsOf({ ...caps, style: 'loud' })).toBeNull()
  expect(capsOf({ ...caps, k1: 'red;position:fixed' })).toBeNull()
})
