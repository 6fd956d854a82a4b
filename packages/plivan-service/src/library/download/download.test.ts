import { LibraryDownloadSchema } from '@plivan/contract/records/library.ts'
import { expect, test } from 'vitest'
import { openShopOf, readAs } from '../../testing/open-shop.ts'
import { plainName, uniquePaths } from './file-names.ts'

test('several creatives come in one archive, sorted into folders, without the unfinished ones', async () => {
  const { library, get, post, token, url } = await openShopOf()
  const [busy] = (await library('status=generating')).items
  const pictures = (await library('q=soap&type=image_ad')).items
  const ids = [busy, ...pictures].flatMap((item) => item?.id ?? [])
  const asked = { ids, folder: 'Soap: all', sort: 'type' }
  const link = readAs(LibraryDownloadSchema, await post('/api/library/download', asked, token))
  expect(link).toMatchObject({ kind: 'zip', filename: 'Soap all.zip', count: pictures.length })

  const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' }
  const body = JSON.stringify({ ticket: link.ticket })
  const answer = await fetch(url + link.path, { method: 'POST', headers, body })
  const packed = filesIn(Buffer.from(await answer.arrayBuffer()))
  expect(packed.map(({ name }) => name)).toEqual(
    pictures.map(({ name }) => `Soap all/Pictures/${name.replace(/\.$/, '')}.webp`),
  )
  for (const [at, { id }] of pictures.entries()) {
    const file = await (await get(`/api/library/assets/${id}/file`, token)).arrayBuffer()
    expect(packed[at]?.bytes.equals(Buffer.from(file))).toBe(true)
  }
})

test('files with the same name are numbered', () => {
  const names = ['Ads/Tea.mp4', 'Ads/tea.mp4', 'Ads/Tea-2.mp4', 'Tea.mp4']
  expect(uniquePaths(names)).toEqual(['Ads/Tea.mp4', 'Ads/tea-2.mp4', 'Ads/Tea-2-2.mp4', 'Tea.mp4'])
})

test('a file name that some systems reserve for a device is changed', () => {
  expect(['CON', 'Aux. lumière', 'Contour'].map(plainName)).toEqual([
    'CON_',
    'Aux_. lumière',
    'Contour',
  ])
})

/** Reads an archive from its end, like unpacking programs do. */
function filesIn(archive: Buffer) {
  const end = archive.length - 22
  let at = archive.readUInt32LE(end + 16)
  return Array.from({ length: archive.readUInt16LE(end + 10) }, () => {
    const nameLength = archive.readUInt16LE(at + 28)
    const name = archive.toString('utf8', at + 46, at + 46 + nameLength)
    const start = archive.readUInt32LE(at + 42) + 30 + nameLength
    const bytes = archive.subarray(start, start + archive.readUInt32LE(at + 24))
    at += 46 + nameLength
    return { name, bytes }
  })
}
