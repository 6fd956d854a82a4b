import { createHmac, scryptSync, timingSafeEqual } from 'node:crypto'

/** Codes and tokens follow from the store's seed, so that a run can be repeated. */
export const createSecrets = (seed: () => string) => {
  const digest = (name: string) => createHmac('sha256', seed()).update(name).digest()
  return {
    /** 32 characters that nobody guesses: letters, digits, "-" and "_". */
    token: (name: string) => digest(name).toString('base64url').slice(0, 32),
    /** Six digits to type. */
    code: (name: string) => String(digest(name).readUInt32BE() % 1_000_000).padStart(6, '0'),
  }
}

export type Secrets = ReturnType<typeof createSecrets>

/** People try the service with passwords that they use elsewhere. */
export const hashPassword = (password: string, salt: string) =>
  scryptSync(password, salt, 32, { N: 2 ** 10 }).toString('base64url')

export const passwordFits = (password: string, salt: string, hash: string) =>
  timingSafeEqual(Buffer.from(hashPassword(password, salt)), Buffer.from(hash))
