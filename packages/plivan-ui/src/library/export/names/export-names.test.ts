import { expect, test } from 'vitest'
import { libraryItemOf } from '../../../testing/library-items.ts'
import { exportNameSaysDay, libraryExportDay } from './export-day.ts'
import { libraryExportFileName } from './export-file-name.ts'
import { libraryExportTree, planLibraryExport } from './plan-library-export.ts'
import { libraryExportBytes, libraryExportSegment } from './safe-segment.ts'

const PRODUCTS = [
  { slug: 'face-cream', name: 'Face cream', category: 'Skin / care' },
  { slug: 'mug', name: 'Speckle mug', category: null },
]
const item = (name: string, product = '', more = {}) =>
  libraryItemOf(name, { name, product, ...more })
const options = { products: PRODUCTS, timeZone: 'UTC' }

test.each([
  ['  a/b:c  ', 'a b c'],
  ['..hidden. ', 'hidden'],
  ['CON', 'CON_'],
  ['nul.backup', 'nul_.backup'],
  ['***', ''],
  ['one two three', 'one two'],
  ['abcdefghijklmno', 'abcdefghij'],
  ['a bcdefghijklmno', 'a bcdefghi'],
  ['Käse für Ärzte', 'Käse für'],
])('%j becomes the safe name %j', (text, safe) => {
  expect(libraryExportSegment(text, 10, 100)).toBe(safe)
})

test('a name is also limited in bytes, and never cut within a character', () => {
  expect(libraryExportSegment('🍯🍯🍯', 10, 9)).toBe('🍯🍯')
})

test.each([
  ['Quiet hours', 'mug', 'Quiet hours, Speckle mug, Nov 4.mp4'],
  ['A speckle mug, Nov 4', 'mug', 'A speckle mug, Nov 4.mp4'],
  ['Launch 04 november', '', 'Launch 04 november.mp4'],
  ['Launch 14 november', '', 'Launch 14 november, Nov 4.mp4'],
  ['???', 'old-jar', 'creative, old jar, Nov 4.mp4'],
])('%j of the product %j is saved as %j', (name, product, file) => {
  const [entry] = planLibraryExport([item(name, product)], { ...options, folders: 'none' })
  expect(entry?.path).toBe(file)
})

test('the longest names still leave room for the number of a copy', () => {
  const long = item('語'.repeat(400), 'mug', { theme: 'ж'.repeat(300) })
  const name = libraryExportFileName(long, { name: 'Speckle mug', category: null }, 'UTC')
  expect(libraryExportBytes(name)).toBeLessThanOrEqual(200)
  expect(name).toMatch(/^語+, ж+, Speckle mug, Nov 4\.mp4$/)
})

test('no two files get the same path, whatever the case of their names', () => {
  const twice = [item('Sale', 'Face cream'), item('SALE', 'face-cream'), item('sale', 'face cream')]
  const paths = planLibraryExport(twice, { ...options, folders: 'product' }).map(({ path }) => path)
  expect(paths).toEqual([
    'Face cream/Sale, Face cream, Nov 4.mp4',
    'Face cream/SALE, Face cream, Nov 4-2.mp4',
    'Face cream/sale, Face cream, Nov 4-3.mp4',
  ])
})

test('key frames can be saved as separate files', () => {
  const frames = [2, 1].map((index) => ({ index, url: `https://files.example/${index}.WEBP` }))
  const board = item('Board', '', { kind: 'key_frames', media: 'image', frames })
  const names = (apart: boolean) =>
    planLibraryExport([board], { ...options, folders: 'none', frames: apart }).map(
      ({ name }) => name,
    )
  expect(names(true)).toEqual(['Board key frame 1, Nov 4.webp', 'Board key frame 2, Nov 4.webp'])
  expect(names(false)).toHaveLength(1)
})

test.each([
  ['none', [null]],
  ['type', ['Pictures', 'Videos']],
  ['category', ['Skin care', 'Speckle mug', 'No product']],
  ['product', ['Face cream', 'Speckle mug', 'No product']],
] as const)('files sorted by %s are saved in the folders %j', (folders, expected) => {
  const items = [
    item('a'),
    item('b', 'mug', { media: 'image' }),
    item('c', 'face-cream'),
    item('d', 'mug'),
  ]
  const tree = libraryExportTree(planLibraryExport(items, { ...options, folders }))
  expect(tree.map(({ folder }) => folder)).toEqual(expected)
})

test('the day in a name follows the time zone', () => {
  const late = '2026-11-04T23:30:00Z'
  expect(libraryExportDay(late, 'Asia/Tokyo')).toEqual({ year: 2026, month: 11, day: 5 })
  expect(libraryExportDay('soon', 'UTC')).toBeNull()
  expect(exportNameSaysDay('2026-11-05 launch', late, 'Asia/Tokyo')).toBe(true)
  expect(exportNameSaysDay('Nov 51 launch', late, 'Asia/Tokyo')).toBe(false)
})
