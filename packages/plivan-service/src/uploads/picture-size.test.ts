import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { PhotonImage } from '@cf-wasm/photon/node'
import { expect, test } from 'vitest'
import { mediaFolder } from '../media/media-folder.ts'
import { temporaryFolder } from '../testing/test-service.ts'
import { pictureSize } from './picture-size.ts'

const media = (name: string) => readFileSync(join(mediaFolder, name))
const picture = new PhotonImage(new Uint8Array(4 * 300 * 200).fill(255), 300, 200)
const jpg = Buffer.from(picture.get_bytes_jpeg(90))
/** The metadata of a camera that was held upright: rotate the picture by a quarter turn. */
const note = 'ffe1002245786966000049492a0008000000010012010300010000000600000000000000'
const upright = Buffer.concat([jpg.subarray(0, 2), Buffer.from(note, 'hex'), jpg.subarray(2)])

test.each([
  ['JPG', jpg, { width: 300, height: 200 }],
  ['JPG of an upright camera', upright, { width: 200, height: 300 }],
  ['PNG', picture.get_bytes(), { width: 300, height: 200 }],
  ['WebP', media('products/dusk-lamp.webp'), { width: 1200, height: 1200 }],
  ['WebP without losses', picture.get_bytes_webp(), { width: 300, height: 200 }],
  ['WebP with clear parts', media('cut-outs/dusk-lamp.webp'), { width: 531, height: 799 }],
  ['text', Buffer.from('This was never a picture, however long'), {}],
])('the size of a picture is read from its file: %s', async (_, bytes, size) => {
  const path = join(temporaryFolder(), 'picture')
  writeFileSync(path, bytes)
  expect(await pictureSize(path)).toEqual(size)
})
