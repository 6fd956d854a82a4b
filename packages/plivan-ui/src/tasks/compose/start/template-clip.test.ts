import { expect, test } from 'vitest'
import { dataUrlToFile, templateClipFile } from './template-clip.ts'

test.each([
  ['data:text/plain;base64,w6k=', 'text/plain', [0xc3, 0xa9]],
  ['data:,a%20b', 'application/octet-stream', [97, 32, 98]],
])('%s is a file of the type %s', async (address, type, bytes) => {
  const file = dataUrlToFile(address, 'a.txt')
  expect(file).toMatchObject({ name: 'a.txt', type })
  expect([...new Uint8Array(await file.arrayBuffer())]).toEqual(bytes)
})

test('the video of a template is loaded as a file, and a missing one is an error', async () => {
  const file = await templateClipFile({ id: 'k-gift', name: 'Lid off' })
  expect(file).toMatchObject({ name: 'Lid off, example.mp4', type: 'video/mp4' })
  expect(file.size).toBeGreaterThan(100_000)
  await expect(templateClipFile({ id: 'x', name: 'X' })).rejects.toThrow(
    'No clip for the template x',
  )
})
