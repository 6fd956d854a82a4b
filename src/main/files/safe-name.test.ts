import { expect, test } from 'vitest'
import { safeFileName, safeFolderName } from './safe-name.ts'

test.each([
  ['Summer ad.mp4', 'Summer ad.mp4'],
  ['../../etc/passwd', 'etc passwd'],
  ['a:b?\n"c".png', 'a b c .png'],
  ['..', 'download'],
  [' . ', 'download'],
  [undefined, 'download'],
  ['nul.txt', 'nul_.txt'],
  ['Con... amor', 'Con_... amor'],
  ['Conrad.png', 'Conrad.png'],
  ['photo\u202egpj.exe', 'photo gpj.exe'],
  ['.hidden', 'hidden'],
])('%j becomes %j', (name, safe) => {
  expect(safeFileName(name)).toBe(safe)
})

test('a long name keeps its ending and whole characters', () => {
  const name = safeFileName(`${'中'.repeat(300)}.mp4`)
  expect(name).toMatch(/^中+\.mp4$/)
  expect(Buffer.byteLength(name)).toBeLessThanOrEqual(200)
  expect(safeFolderName('a'.repeat(999))).toHaveLength(200)
})
