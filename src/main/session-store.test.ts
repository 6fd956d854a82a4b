import { randomBytes } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { keyEncryption } from '../runtime/key-store.ts'
import { createSessionStore } from './session-store.ts'
import { memoryLog, newFolder } from './testing/stand-ins.ts'

const encryption = keyEncryption(randomBytes(32))

test('a token survives a restart, and is only stored encrypted', async () => {
  const filePath = join(await newFolder(), 'new/session.json')
  const store = createSessionStore({ filePath, encryption })
  expect(store.get()).toEqual({ token: null, persistent: true })
  expect(store.set('secret-token')).toEqual({ persistent: true })

  expect(readFileSync(filePath, 'latin1')).not.toMatch(/secret|c2VjcmV0/)
  const afterRestart = createSessionStore({ filePath, encryption })
  expect(afterRestart.get()).toEqual({ token: 'secret-token', persistent: true })
  afterRestart.clear()
  expect(store.get().token).toBeNull()
})

test('without encryption the token lives in memory only', async () => {
  const filePath = join(await newFolder(), 'session.json')
  createSessionStore({ filePath, encryption }).set('older')
  const { log, lines } = memoryLog()
  const store = createSessionStore({ filePath, encryption: keyEncryption(null), log })
  expect(store.get()).toEqual({ token: null, persistent: false })
  expect(store.set('newer')).toEqual({ persistent: false })
  expect(store.get()).toEqual({ token: 'newer', persistent: false })
  expect(lines.join()).not.toContain('newer')
  store.clear()
  expect(existsSync(filePath)).toBe(false)
})

const sealed = (text: string) => Buffer.from(encryption.encrypt(text)).toString('base64')

test.each([
  ['{"v":2,"ciphertext":""}', false],
  ['{"v":1,"ciphertext":7}', false],
  ['{"v":1,"cipher', false],
  [`{"v":1,"ciphertext":"${Buffer.from('another key made this').toString('base64')}"}`, false],
  ['{"v":1,"ciphertext":""}', true],
  [`{"v":1,"ciphertext":"${sealed('')}"}`, true],
])('the file %s holds no token', async (text, stays) => {
  const filePath = join(await newFolder(), 'session.json')
  writeFileSync(filePath, text)
  const { log, lines } = memoryLog()
  const store = createSessionStore({ filePath, encryption, log })
  expect(store.get()).toEqual({ token: null, persistent: true })
  expect(existsSync(filePath)).toBe(stays)
  expect(lines).toHaveLength(stays ? 0 : 1)
})
