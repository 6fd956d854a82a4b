import type { StringEncryption } from '../runtime/runtime.ts'
import { log as mainLog, type Log } from './log.ts'
import { messageOf } from './message-of.ts'
import { clearSessionFile, readSessionFile, writeSessionFile } from './sign-in/session-file.ts'

export const SESSION_FILE_NAME = 'session.json'

interface SessionStoreOptions {
  filePath: string
  encryption: StringEncryption
  log?: Log
}

/** Stores the session token between starts, always encrypted. */
export function createSessionStore({ filePath, encryption, log = mainLog }: SessionStoreOptions) {
  /** If the system offers no encryption, the token is kept only in memory. */
  let memoryToken: string | null = null

  function readToken() {
    try {
      return readSessionFile(filePath)?.ciphertext ?? ''
    } catch (error) {
      discard('Session file unreadable, discarding it', error)
      return ''
    }
  }

  function decrypt(ciphertext: string) {
    try {
      return encryption.decrypt(Buffer.from(ciphertext, 'base64')) || null
    } catch (error) {
      discard('Session token could not be decrypted, discarding it', error)
      return null
    }
  }

  function discard(message: string, error: unknown) {
    log.warn(message, { error: messageOf(error) })
    try {
      clearSessionFile(filePath)
    } catch (failure) {
      log.warn('Session file could not be deleted', { error: messageOf(failure) })
    }
  }

  return {
    get() {
      if (!encryption.isAvailable()) return { token: memoryToken, persistent: false }
      const ciphertext = readToken()
      return { token: ciphertext ? decrypt(ciphertext) : null, persistent: true }
    },
    /** Fails when the file cannot be written. */
    set(token: string) {
      if (!encryption.isAvailable()) {
        log.warn('This computer offers no encryption, the session lives in memory only')
        memoryToken = token
        return { persistent: false }
      }
      memoryToken = null
      const ciphertext = Buffer.from(encryption.encrypt(token)).toString('base64')
      writeSessionFile(filePath, { v: 1, ciphertext })
      return { persistent: true }
    },
    clear() {
      memoryToken = null
      clearSessionFile(filePath)
    },
  }
}
