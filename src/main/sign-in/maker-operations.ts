/** A request to the maker's account interface during a sign-in. */
export interface Operation {
  document: string
  operationName: string
  variables: Record<string, unknown>
}

/** The name by which the maker's service knows this application. */
const EMAIL_SIGN_IN_APP = 'zorvel-marketing'
const CLIENT = { target: 'desktop', app: EMAIL_SIGN_IN_APP }

const IDENTITY = '{ token me { user { id email name avatar suspended } organization { id } } }'

const REDEEM_LOGIN_CODE_DOCUMENT = `mutation RedeemLoginCode($code: String!) {
  redeemLoginCode(code: $code) ${IDENTITY}
}`

const START_EMAIL_SIGN_IN_DOCUMENT = `mutation StartEmailSignIn($input: StartEmailSignInInput!) {
  startEmailSignIn(input: $input) { challenge email expiresAt }
}`

const EMAIL_SIGN_IN_LINK_OPENED_DOCUMENT = `query EmailSignInLinkOpened($challenge: String!) {
  emailSignInLinkOpened(challenge: $challenge)
}`

const COMPLETE_EMAIL_SIGN_IN_DOCUMENT = `mutation CompleteEmailSignIn($input: CompleteEmailSignInInput!) {
  completeEmailSignIn(input: $input) ${IDENTITY}
}`

const LOGIN_WITH_PASSWORD_DOCUMENT = `mutation LoginWithPassword($input: LoginWithPasswordInput!) {
  loginWithPassword(input: $input) ${IDENTITY}
}`

export const redeemOperation = (code: string): Operation => ({
  document: REDEEM_LOGIN_CODE_DOCUMENT,
  operationName: 'RedeemLoginCode',
  variables: { code },
})

interface EmailStart {
  email: string
  name: string | null
  password: string | null
}

export const startOperation = ({ email, name, password }: EmailStart): Operation => ({
  document: START_EMAIL_SIGN_IN_DOCUMENT,
  operationName: 'StartEmailSignIn',
  // An older maker service has no `password` field here, and refuses a request that contains one.
  variables: { input: { email, name, ...(password !== null && { password }), ...CLIENT } },
})

export const linkOpenedOperation = (challenge: string): Operation => ({
  document: EMAIL_SIGN_IN_LINK_OPENED_DOCUMENT,
  operationName: 'EmailSignInLinkOpened',
  variables: { challenge },
})

export const completeOperation = (input: {
  challenge: string
  code: string | null
  name: string | null
}): Operation => ({
  document: COMPLETE_EMAIL_SIGN_IN_DOCUMENT,
  operationName: 'CompleteEmailSignIn',
  variables: { input },
})

export const loginOperation = (input: { email: string; password: string }): Operation => ({
  document: LOGIN_WITH_PASSWORD_DOCUMENT,
  operationName: 'LoginWithPassword',
  variables: { input: { ...input, ...CLIENT } },
})
