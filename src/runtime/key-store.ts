import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import type { StringEncryption } from './runtime.ts'

const CIPHER = 'aes-256-gcm'
const IV_BYTES = 12
const TAG_BYTES = 16

/** A locked key store asks for its password, and the operator may need a while to type it. */
const KEY_WAIT_MS = 60_000

/**
 * Reads the program's encryption key from the operating system's key store, or creates one there.
 * Without a key store, nothing can be encrypted.
 */
export async function openKeyStore(service: string): Promise<StringEncryption> {
  const key = await Promise.race([readKey(service).catch(() => null), keyTimeout()])
  return keyEncryption(key)
}

/** A key store that never answers cannot be interrupted, so the program stops waiting for it. */
const keyTimeout = () =>
  new Promise<null>((give) => void setTimeout(give, KEY_WAIT_MS, null).unref())

async function readKey(service: string) {
  // The package has a binary for each system, and the one for this system may not be installed.
  const { AsyncEntry } = await import('@napi-rs/keyring')
  const entry = new AsyncEntry(service, 'encryption-key')
  const kept = await entry.getPassword()
  if (kept) return Buffer.from(kept, 'base64')
  await entry.setPassword(randomBytes(32).toString('base64'))
  // Some stores accept a password but do not keep it.
  const written = await entry.getPassword()
  return written ? Buffer.from(written, 'base64') : null
}

export function keyEncryption(key: Buffer | null): StringEncryption {
  const need = () => {
    if (!key) throw new Error('This computer offers no encryption')
    return key
  }
  return {
    isAvailable: () => key !== null,
    encrypt(text) {
      const iv = randomBytes(IV_BYTES)
      const cipher = createCipheriv(CIPHER, need(), iv)
      const body = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()])
      return Buffer.concat([iv, cipher.getAuthTag(), body])
    },
    decrypt(bytes) {
      const parts = Buffer.from(bytes)
      const decipher = createDecipheriv(CIPHER, need(), parts.subarray(0, IV_BYTES))
      decipher.setAuthTag(parts.subarray(IV_BYTES, IV_BYTES + TAG_BYTES))
      const text = decipher.update(parts.subarray(IV_BYTES + TAG_BYTES))
      return Buffer.concat([text, decipher.final()]).toString('utf8')
    },
  }
}
