import { type EmailKind, EmailKindSchema } from '@plivan/contract/records/account.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { addressKey } from './addresses.ts'
import type { SignInState, SignInStore } from './sign-in-state.ts'

export const kindOf = ({ kinds, email }: Pick<SignInState, 'kinds' | 'email'>) =>
  kinds[addressKey(email)] ?? null

/** An address of unknown kind signs up with a password, like a personal one. */
export function asksPassword(state: Pick<SignInState, 'kinds' | 'email' | 'kindFailedFor'>) {
  const kind = kindOf(state)
  return kind ? kind === 'personal' : state.kindFailedFor === addressKey(state.email)
}

export const withKind =
  (address: string, kind: EmailKind) =>
  ({ kinds }: SignInState) => ({ kinds: { ...kinds, [addressKey(address)]: kind } })

/** Asks the server for the kind of address, which decides between a password and a code. */
export async function lookUpKind({ getState, setState }: SignInStore, address: string) {
  const held = kindOf({ ...getState(), email: address })
  if (held) return held
  try {
    const answer = await getTransport().emailSignIn.kind(address.trim())
    const { kind } = EmailKindSchema.parse(answer)
    setState(withKind(address, kind))
    return kind
  } catch {
    // Treat the address as personal. The server refuses the sign-up if that is wrong.
    setState({ kindFailedFor: addressKey(address) })
    return null
  }
}
