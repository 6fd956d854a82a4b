import { type EmailKind, EmailKindSchema } from '@plivan/contract/records/account.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { addressKey } from './addresses.ts'
import type { SignInState, SignInStore } from './sign-in-state.ts'

export const kindOf = ({ kinds, email }: Pick<SignInState, 'kinds' | 'email'>) =>
  kinds[addressKey(email)] ?? null

/** An address that the server could not judge signs up as a personal one. */
export const asksPassword = (state: Pick<SignInState, 'kinds' | 'email' | 'kindFailedFor'>) =>
  kindOf(state) === 'personal' || state.kindFailedFor === addressKey(state.email)

export const withKind =
  (address: string, kind: EmailKind) =>
  ({ kinds }: SignInState) => ({ kinds: { ...kinds, [addressKey(address)]: kind } })

/** Asks what the address is, since that decides between a password and a code. */
export async function lookUpKind({ getState, setState }: SignInStore, address: string) {
  const held = kindOf({ ...getState(), email: address })
  if (held) return held
  try {
    const answer = await getTransport().emailSignIn.kind(address.trim())
    const { kind } = EmailKindSchema.parse(answer)
    setState(withKind(address, kind))
    return kind
  } catch {
    // The sign-in goes on as for a personal address; the server has the last word.
    setState({ kindFailedFor: addressKey(address) })
    return null
  }
}
