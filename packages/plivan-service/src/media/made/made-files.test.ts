import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { temporaryFolder } from '../../testing/test-service.ts'
import { mediaFolder } from '../media-folder.ts'
import { boxAt, boxesIn } from './boxes.ts'
import { readTrack } from './film-track.ts'
import { orderedFile, orderedFileName, type OrderedShape } from './made-files.ts'

/** Reads a film's size and length, and whether it begins with a key frame. */
function readFilm(film: Buffer) {
  const index = boxesIn(film, 0, film.length).find(({ type }) => type === 'moov')
  const moov = film.subarray(index?.start, index?.end)
  const header = boxAt(moov, 'trak/tkhd')
  const { samples, scale } = readTrack(film, boxAt(moov, 'trak'))
  return {
    width: header.readUInt16BE(84),
    height: header.readUInt16BE(88),
    seconds: samples.reduce((sum, { duration }) => sum + duration, 0) / scale,
    begins: samples[0]?.isKey,
  }
}

test.each<[OrderedShape, number, number, number]>([
  ['9:16', 15, 720, 1280],
  ['4:5', 30, 720, 900],
  ['1:1', 15, 720, 720],
  ['16:9', 30, 1280, 720],
])(
  'a stand-in for a film has the ordered shape and length: %s, %i seconds',
  (shape, seconds, width, height) => {
    const places = { files: temporaryFolder(), media: mediaFolder, pathOf: (name: string) => name }
    const name = orderedFileName({ standIn: true, seconds, shape })
    const film = readFilm(readFileSync(orderedFile(name, places)))
    expect(film).toEqual({ width, height, seconds, begins: true })
  },
)

test.each([5, 30])('a film of the shop is cut to the ordered length: %i seconds', (seconds) => {
  const film = 'shop/videos/dusk-lamp-clocks-on.mp4'
  const pathOf = (name: string) => `${mediaFolder}/${name.slice('shop/'.length)}`
  const places = { files: temporaryFolder(), media: mediaFolder, pathOf }
  const cut = readFilm(readFileSync(orderedFile(orderedFileName({ film, seconds }), places)))
  expect(cut).toEqual({ width: 720, height: 1280, seconds, begins: true })
})

test('a sketch carries exactly the ordered words', () => {
  const places = {
    files: temporaryFolder(),
    media: mediaFolder,
    pathOf: (name: string) => `${mediaFolder}/${name.slice('shop/'.length)}`,
  }
  const photo = 'shop/cut-outs/speckle-mug.webp'
  const words = 'Mugs & bowls, <back> in stock this Friday, while they last'
  const name = orderedFileName({ photo, shape: '1:1', look: 0, words })
  const picture = readFileSync(orderedFile(name, places), 'utf8')
  const lines = [...picture.matchAll(/<text [^>]*>(.*?)<\/text>/g)].map(([, line]) => line)
  expect(lines.join(' ')).toBe(
    words.replace('&', '&amp;').replace('<', '&lt;').replace('>', '&gt;'),
  )
})
