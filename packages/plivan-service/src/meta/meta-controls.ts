import { z } from 'zod'
import { findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { Control, Service } from '../module.ts'
import { NEEDY_CAMPAIGNS, needyCampaign } from './account/needy-campaigns.ts'
import { addPastCampaign } from './account/seed-accounts.ts'
import { record } from './changes/change-account.ts'
import type { Tricks } from './changes/tricks.ts'
import { adAccountOf } from './connection/meta-link.ts'

const WhoSchema = z.object({ email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? '') })

/** The control calls that change the simulated Meta for tests and demonstrations. */
export function metaControls({ store, media }: Service, tricks: Tricks): Record<string, Control> {
  function linkOf(email: string) {
    const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
    const link = store.get('metaLinks', account.organizationId)
    return link ?? refuse('CONFLICT', 'This shop is not connected with Meta.')
  }

  return {
    'meta/end-access': {
      about: 'Meta no longer accepts the access of {"email": …}, until the shop connects again',
      run(body) {
        const link = linkOf(body(WhoSchema).email)
        store.commit((change) => change.put('metaLinks', { ...link, refused: true }))
      },
    },
    'meta/spend-cap': {
      about:
        'Stops the ads of {"email": …} once their ad account has spent {"cap"}, null for never',
      run(body) {
        const { email, cap } = body(WhoSchema.extend({ cap: z.number().nullable() }))
        const { id } = adAccountOf(linkOf(email))
        const cents = cap === null ? null : cap * 100
        store.commit((change) => record(change, id, { kind: 'spend-cap', cents }))
      },
    },
    'meta/campaign': {
      about:
        'Adds a campaign to the ad account of {"email": …}, whose ads need something: {"with": "standout"}, "eleven-ads" or "fading-winner"',
      run(body) {
        const asked = body(WhoSchema.extend({ with: z.enum(NEEDY_CAMPAIGNS) }))
        const account = adAccountOf(linkOf(asked.email))
        const campaign = needyCampaign(asked.with)
        store.commit((change) => addPastCampaign(media, change, account, campaign))
      },
    },
    'meta/refuse': tricks.control,
  }
}
