import { refuse } from '../http/refuse.ts'
import { sendMail } from '../mail/mail.ts'
import type { Service } from '../module.ts'
import type { Account } from './account.ts'
import { addressKey, isAddress, isAlwaysRateLimited } from './address.ts'
import { type CodeProof, codeFits, countWrongCode, isLive, newProof } from './code-proof.ts'

/** A mailed code that verifies that an address belongs to the account. */
export interface AddressProof extends CodeProof {
  accountId: string
}

/**
 * Why an address is verified: the table that stores the proofs, and the prefix of their error
 * codes.
 */
type Purpose =
  | { table: 'emailChanges'; code: 'EMAIL_CHANGE' }
  | { table: 'workEmailProofs'; code: 'WORK_EMAIL' }

/** Returns a typed address in its stored form. Refuses addresses that no code can be mailed to. */
export function readAddress(typed: string) {
  const email = addressKey(typed)
  if (!isAddress(email)) {
    refuse('VALIDATION', 'This is not an email address.', { field: 'email' })
  }
  if (isAlwaysRateLimited(email))
    refuse('RATE_LIMITED', 'Too many codes. Wait a minute and try again.')
  return email
}

/** Mails a code to the address. Replaces an earlier proof for the same purpose. */
export function startProof(
  service: Service,
  { table }: Purpose,
  { id: accountId }: Account,
  { to: email, ...mail }: { to: string; subject: string; text: string },
) {
  const { store, secrets, now } = service
  const proof = store.commit((change) => {
    for (const older of store.all(table)) {
      if (older.accountId === accountId) change.remove(table, older.id)
    }
    const id = secrets.token(change.newId('address-proof'))
    return change.put(table, { id, accountId, ...newProof(email, secrets.code(id), now()) })
  })
  sendMail(service, { to: email, ...mail, code: proof.code, link: null })
  return { email, challenge: proof.id }
}

export interface TypedCode {
  challenge: string
  code: string
}

/** Returns the proof that matches the typed code. The caller has to remove it. */
export function expectProof(
  { store, now }: Service,
  { table, code }: Purpose,
  account: Account,
  typed: TypedCode,
  /** Tells the user what to do if the code has expired. */
  again: string,
) {
  const proof = store.get(table, typed.challenge)
  if (proof?.accountId !== account.id || !isLive(proof, now())) {
    return refuse(`${code}_EXPIRED`, `This code has expired. ${again}`)
  }
  if (!codeFits(proof, typed.code)) {
    const attemptsLeft = store.commit((change) => countWrongCode(change, table, proof))
    refuse(`${code}_CODE_INVALID`, 'This code is wrong.', { attemptsLeft })
  }
  return proof
}
