import { PASSWORD_MIN_LENGTH } from '@plivan/contract/records/account.ts'
import { sendMail } from '../mail/mail.ts'
import type { Service } from '../module.ts'
import { hashPassword } from '../store/secrets.ts'
import type { Change } from '../store/store.ts'
import { type Account, findAccount, hasThisPassword, openAccount } from './account.ts'
import { addressKey, addressKind, isAddress, isAlwaysRateLimited } from './address.ts'
import { codeFits, countWrongCode, isLive, newProof } from './code-proof.ts'
import { refuseInput, refuseSignIn } from './refuse-sign-in.ts'

const NAME_MIN = 2
const PASSWORD_MAX = 128

interface StartInput {
  email: string
  /** Null if an existing account signs in. */
  name: string | null
  password?: string | null | undefined
}

export interface SignedIn {
  account: Account
  created: boolean
}

/** Mails a code and a link. Replaces an earlier sign-in with the same address. */
export function startEmailSignIn(service: Service, { email: typed, name, password }: StartInput) {
  const { store, secrets, now } = service
  const email = addressKey(typed)
  checkAddress(email)
  if (name !== null && name.trim().length < NAME_MIN)
    refuseInput('INVALID_NAME', 'Tell us your name.')
  if (password) {
    if (addressKind(email) === 'company') {
      refuseInput('COMPANY_EMAIL_NO_PASSWORD', 'A company address signs in with a code.')
    }
    checkNewPassword(password)
  }
  const account = findAccount(store, email)
  if (account && password) refuseInput('ACCOUNT_EXISTS', 'This address has an account already.')
  if (!account && name === null) refuseNoAccount()
  if (account?.suspended) refuseSuspended()

  const challenge = store.commit((change) => {
    for (const older of store.all('challenges')) {
      if (older.email === email) change.remove('challenges', older.id)
    }
    const id = secrets.token(change.newId('challenge'))
    return change.put('challenges', {
      id,
      ...newProof(email, secrets.code(id), now()),
      name: name?.trim() ?? null,
      passwordHash: password ? hashPassword(password, email) : null,
      linkToken: secrets.token(`link ${id}`),
      linkOpened: false,
    })
  })
  sendMail(service, {
    to: email,
    subject: account ? 'Your sign-in code' : 'Welcome to Zorvel Marketing',
    text: 'Type this code in the application, or open the link and let it go on by itself. Both work for ten minutes.',
    code: challenge.code,
    link: { label: 'Sign me in', path: `/sign-in/link?t=${challenge.linkToken}` },
  })
  return challenge
}

export function isLinkOpened({ store, now }: Service, challengeId: string) {
  const challenge = store.get('challenges', challengeId)
  return challenge && isLive(challenge, now()) ? challenge.linkOpened : refuseExpired()
}

interface CompleteInput {
  challenge: string
  /** Null if the mailed link was opened instead. */
  code: string | null
  name?: string | null | undefined
}

export function completeEmailSignIn(service: Service, input: CompleteInput): SignedIn {
  const { store, now } = service
  const challenge = store.get('challenges', input.challenge)
  if (!challenge || !isLive(challenge, now())) return refuseExpired()

  if (input.code === null) {
    if (!challenge.linkOpened) refuseInput('EMAIL_LINK_PENDING', 'The link was not opened yet.')
  } else if (!codeFits(challenge, input.code)) {
    const attemptsLeft = store.commit((change) => countWrongCode(change, 'challenges', challenge))
    refuseInput('EMAIL_CODE_INVALID', 'This code is wrong.', { attempts_left: attemptsLeft })
  }

  const { email, passwordHash } = challenge
  const name = challenge.name ?? input.name
  const known = findAccount(store, email)
  if (!known && !name) return refuseNoAccount()
  return store.commit((change) => {
    change.remove('challenges', challenge.id)
    if (known) return { account: known, created: false }
    return {
      account: openAccount(change, { email, name: name ?? '', passwordHash }),
      created: true,
    }
  })
}

export function loginWithPassword({ store }: Service, email: string, password: string): SignedIn {
  checkAddress(email)
  const account = findAccount(store, email) ?? refuseNoAccount()
  const { passwordHash, google } = account
  if (!passwordHash) {
    return refuseInput('NO_PASSWORD', 'This account has no password.', {
      google,
      kind: addressKind(email),
    })
  }
  if (!hasThisPassword(account, password)) {
    refuseInput('INVALID_CREDENTIALS', 'This password is wrong.')
  }
  return { account, created: false }
}

/** Completes the sign-in with a token that can be exchanged for one session. */
export function giveMakerToken(
  { secrets, now }: Service,
  change: Change,
  { account, created }: SignedIn,
) {
  return change.put('makerTokens', {
    id: secrets.token(change.newId('maker-token')),
    accountId: account.id,
    created,
    expiresAt: new Date(now() + 10 * 60_000).toISOString(),
  })
}

export function checkNewPassword(password: string) {
  const problem = passwordProblem(password)
  if (problem) refuseInput(...problem)
}

/** Returns why a new password is rejected, as a reason code and a sentence. */
export function passwordProblem(password: string): [string, string] | undefined {
  const { length } = Array.from(password)
  if (length < PASSWORD_MIN_LENGTH) {
    return ['PASSWORD_TOO_SHORT', `A password has at least ${PASSWORD_MIN_LENGTH} characters.`]
  }
  if (length > PASSWORD_MAX) {
    return ['PASSWORD_TOO_LONG', `A password has at most ${PASSWORD_MAX} characters.`]
  }
  return undefined
}

export function checkAddress(email: string) {
  if (!isAddress(email)) refuseInput('INVALID_EMAIL', 'This is not an email address.')
  if (isAlwaysRateLimited(email)) {
    refuseSignIn('Too many attempts. Wait a minute and try again.', { code: 'RATE_LIMITED' })
  }
}

const refuseNoAccount = () => refuseInput('NO_ACCOUNT', 'There is no account for this address yet.')
const refuseExpired = () => refuseInput('EMAIL_SIGN_IN_INVALID', 'This sign-in has expired.')
const refuseSuspended = () =>
  refuseSignIn('This account is suspended.', { code: 'FORBIDDEN', reason: 'USER_SUSPENDED' })
