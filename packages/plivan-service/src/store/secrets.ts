import { createHmac, scryptSync, timingSafeEqual } from 'node:crypto'

/** Derives codes and tokens from the store's seed, so that a test gets the same ones every time. */
export const createSecrets = (seed: () => string) => {
  const digest = (name: string) => createHmac('sha256', seed()).update(name).digest()
  return {
    /** 32 letters, digits, "-" and "_" that nobody can guess. */
    token: (name: string) => digest(name).toString('base64url').slice(0, 32),
    /** Six digits to type. */
    code: (name: string) => String(digest(name).readUInt32BE() % 1_000_000).padStart(6, '0'),
  }
}

export type Secrets = ReturnType<typeof createSecrets>

/** People may try the service with a password that they use elsewhere, so only a hash is stored. */
export const hashPassword = (password: string, salt: string) =>
  scryptSync(password, salt, 32, { N: 2 ** 10 }).toString('base64url')

export const passwordFits = (password: string, salt: string, hash: string) =>
  timingSafeEqual(Buffer.from(hashPassword(password, salt)), Buffer.from(hash))
