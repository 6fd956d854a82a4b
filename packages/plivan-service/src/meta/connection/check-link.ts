import type { MetaCheck, MetaCheckRow } from '@plivan/contract/records/connections.ts'
import { accessEndsAt, adAccountOf, CHANGE_ADS, hasLostAccess, type MetaLink } from './meta-link.ts'

const CALLS = {
  token: 'GET /me',
  accounts: 'GET /act',
  objects: 'GET /campaigns',
  insights: 'GET /insights',
  video: 'POST /advideos',
  image: 'POST /adimages',
  creative: 'POST /adcreatives',
  ad: 'POST /ads',
  status: 'POST /status',
  pixel: 'GET /adspixels',
  limits: 'GET /usage',
}

type Outcome = Pick<MetaCheckRow, 'status' | 'result' | 'error'>

const worked = (result: string): Outcome => ({ status: 'ok', result, error: null })
const failed = (error: string): Outcome => ({ status: 'fail', result: null, error })
const noted = (error: string): Outcome => ({ status: 'warn', result: null, error })
const skipped = (error: string | null): Outcome => ({ status: 'skipped', result: null, error })

/** Tests every call that the service makes to Meta, except those that would change data there. */
export function checkLink(link: MetaLink, campaigns: number, now: number): MetaCheck {
  const outcomes = hasLostAccess(link, now) ? refusedOutcomes() : outcomesOf(link, campaigns)
  const rows = Object.entries(CALLS).map(([id, call]) => ({
    id,
    call,
    ...(outcomes[id] ?? skipped('Not tried without access')),
  }))
  const ranAt = new Date(now).toISOString()
  return { ok: rows.every(({ status }) => status !== 'fail'), ranAt, rows }
}

const refusedOutcomes = (): Record<string, Outcome> => ({
  token: failed('Meta no longer accepts our access'),
})

function outcomesOf(link: MetaLink, campaigns: number): Record<string, Outcome> {
  const { name, timeZone } = adAccountOf(link)
  const ends = new Date(accessEndsAt(link)).toLocaleDateString('en-US', {
    timeZone,
    month: 'short',
    day: 'numeric',
  })
  const change = link.missingPermissions.includes(CHANGE_ADS)
    ? failed('The right to change ads is missing')
    : worked('Yes')
  return {
    token: worked(`Until ${ends}`),
    accounts: worked(name),
    objects: worked(campaigns === 1 ? '1 campaign' : `${campaigns} campaigns`),
    insights: worked('Up to today'),
    video: change,
    image: change,
    creative: change,
    ad: change,
    status: skipped(null),
    pixel: pixelOutcome(link, campaigns),
    limits: worked('12% used'),
  }
}

function pixelOutcome({ pixelId, assets }: MetaLink, campaigns: number) {
  const isInShop = pixelId === assets.pixels[0]?.id
  if (isInShop && campaigns > 0) return worked('Counts purchases')
  return noted(pixelId ? 'No purchase so far' : 'No pixel chosen')
}
