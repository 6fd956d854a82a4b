import { fileURLToPath } from 'node:url'
import { expect, test } from 'vitest'
import { filmLength } from './film-length.ts'

const media = (file: string) => fileURLToPath(new URL(`../../media/${file}`, import.meta.url))

test('the length of a film is read from its file', async () => {
  const length = await filmLength(media('videos/amber-and-cedar-october.mp4'))
  expect(length).toBeGreaterThan(7000)
  expect(length).toBeLessThan(11_000)
  expect(await filmLength(media('catalogue.json'))).toBeNull()
})
