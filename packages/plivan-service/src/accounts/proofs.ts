import type { CodeProof } from './code-proof.ts'

/** An unfinished sign-in by mailed code or link. */
export interface Challenge extends CodeProof {
  /** The name for a new account. */
  name: string | null
  passwordHash: string | null
  linkToken: string
  linkOpened: boolean
}

/** The code that the browser hands to the application after a sign-in. */
export interface LoginCode {
  id: string
  accountId: string
  created: boolean
  expiresAt: string
}

/** Proves to the application server who signed in. The server exchanges the token for a session. */
export interface MakerToken {
  id: string
  accountId: string
  /** Whether this sign-in created the account. */
  created: boolean
  expiresAt: string
}
