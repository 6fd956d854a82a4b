import type { Change } from '../store/store.ts'
import type { Stored, TableName } from '../store/tables.ts'

/** A code that was mailed to an address to verify its owner. */
export interface CodeProof {
  id: string
  email: string
  code: string
  attemptsLeft: number
  expiresAt: string
}

const ATTEMPTS = 5
const LIFE_MS = 10 * 60_000

export const newProof = (email: string, code: string, now: number) => ({
  email,
  code,
  attemptsLeft: ATTEMPTS,
  expiresAt: new Date(now + LIFE_MS).toISOString(),
})

export const isLive = (proof: { expiresAt: string } | undefined, now: number) =>
  proof !== undefined && Date.parse(proof.expiresAt) > now

/** Ignores spaces and dashes in the typed code. */
export const codeFits = ({ code }: CodeProof, typed: string) => typed.replace(/[\s-]/g, '') === code

type ProofTable = Extract<TableName, 'challenges' | 'emailChanges' | 'workEmailProofs'>

/**
 * Counts a wrong code and returns the number of attempts left. The last wrong attempt ends the
 * proof.
 */
export function countWrongCode<Name extends ProofTable>(
  change: Change,
  table: Name,
  proof: Stored<Name>,
) {
  const attemptsLeft = proof.attemptsLeft - 1
  if (attemptsLeft > 0) change.put(table, { ...proof, attemptsLeft })
  else change.remove(table, proof.id)
  return attemptsLeft
}
