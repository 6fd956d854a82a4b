import type { CodeProof } from './code-proof.ts'

/** A sign-in by mailed code or link that has begun. */
export interface Challenge extends CodeProof {
  /** For an account that is to be made. */
  name: string | null
  passwordHash: string | null
  linkToken: string
  linkOpened: boolean
}

/** What the browser brings back to the application. */
export interface LoginCode {
  id: string
  accountId: string
  created: boolean
  expiresAt: string
}

/** The maker's word for who somebody is. The application server makes a session of it. */
export interface MakerToken {
  id: string
  accountId: string
  /** The sign-in made the account. */
  created: boolean
  expiresAt: string
}
