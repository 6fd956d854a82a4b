import type { Service } from '../module.ts'
import { isLive } from './code-proof.ts'
import type { SignedIn } from './email-sign-in.ts'
import { refuseInput } from './refuse-sign-in.ts'

const LIFE_MS = 2 * 60_000

/** Creates the single-use code that the browser hands to the application. */
export function giveLoginCode({ store, secrets, now }: Service, { account, created }: SignedIn) {
  return store.commit((change) =>
    change.put('loginCodes', {
      id: secrets.token(change.newId('login-code')),
      accountId: account.id,
      created,
      expiresAt: new Date(now() + LIFE_MS).toISOString(),
    }),
  ).id
}

export function redeemLoginCode({ store, now }: Service, code: string): SignedIn {
  const held = store.get('loginCodes', code)
  const account = held && isLive(held, now()) && store.get('accounts', held.accountId)
  if (!account) return refuseInput('INVALID_LOGIN_CODE', 'This sign-in is not valid any more.')
  store.commit((change) => change.remove('loginCodes', code))
  return { account, created: held.created }
}
