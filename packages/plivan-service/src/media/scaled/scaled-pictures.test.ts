import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { PhotonImage } from '@cf-wasm/photon/node'
import { expect, onTestFinished, test } from 'vitest'
import { temporaryFolder } from '../../testing/test-service.ts'
import { mediaFolder } from '../media-folder.ts'
import { createScaledPictures } from './scaled-pictures.ts'

function openCopies() {
  const folder = join(temporaryFolder(), 'copies')
  const pictures = createScaledPictures(folder)
  onTestFinished(pictures.stop)
  return { folder, ...pictures }
}

const photo = join(mediaFolder, 'products/dusk-lamp.webp')

test('a picture is served in the requested width, but never enlarged', async () => {
  const { folder, pathFor } = openCopies()
  const [copy, same] = await Promise.all([pathFor(photo, '320'), pathFor(photo, '320')])
  expect(PhotonImage.new_from_byteslice(readFileSync(copy)).get_width()).toBe(320)
  expect(same).toBe(copy)
  expect(await pathFor(photo, '99999')).toBe(photo)
  expect(await pathFor(photo, '-3')).toBe(photo)
  const drawing = join(mediaFolder, 'brand/logo-seal.svg')
  expect(await pathFor(drawing, '40')).toBe(drawing)
  expect(readdirSync(folder)).toHaveLength(1)
})

/**
 * The metadata of a photo that was taken with the camera held upright, and that needs a quarter
 * turn.
 */
const HELD_UPRIGHT = Buffer.from(
  'ffe1002245786966000049492a000800000001001201030001000000' + '0600000000000000',
  'hex',
)

test('a photo taken upright stays upright, and a broken file is served unchanged', async () => {
  const { folder, pathFor } = openCopies()
  const lying = new PhotonImage(new Uint8Array(4 * 200 * 100).fill(255), 200, 100)
  const bytes = Buffer.from(lying.get_bytes_jpeg(90))
  const file = join(folder, '../photo.jpg')
  writeFileSync(file, Buffer.concat([bytes.subarray(0, 2), HELD_UPRIGHT, bytes.subarray(2)]))
  const copy = PhotonImage.new_from_byteslice(readFileSync(await pathFor(file, '50')))
  expect([copy.get_width(), copy.get_height()]).toEqual([50, 100])

  const text = join(folder, '../text.jpg')
  writeFileSync(text, 'This was never a picture')
  expect(await pathFor(text, '50')).toBe(text)
  expect(await pathFor(photo, '50')).not.toBe(photo)
})
