import { randomBytes } from 'node:crypto'
import { expect, test } from 'vitest'
import { keyEncryption } from './key-store.ts'

test('only the same key reads what was encrypted, and changed bytes are refused', () => {
  const own = keyEncryption(randomBytes(32))
  const bytes = own.encrypt('token 🌿')
  expect(own.decrypt(bytes)).toBe('token 🌿')
  expect(Buffer.from(bytes).includes('token')).toBe(false)
  expect(() => keyEncryption(randomBytes(32)).decrypt(bytes)).toThrow('unable to authenticate')
  expect(() => own.decrypt(bytes.with(-1, (bytes.at(-1) ?? 0) ^ 1))).toThrow(
    'unable to authenticate',
  )
})
