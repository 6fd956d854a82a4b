import { z } from 'zod'

export const AD_CHANGE_ACTIONS = ['pause', 'resume', 'budget', 'duplicate', 'publish'] as const

const AdChangeFieldsSchema = z.object({
  action: z.enum(AD_CHANGE_ACTIONS),
  campaignId: z.string().optional(),
  /** For a duplicate: the ad set that receives the copy. */
  adsetId: z.string().optional(),
  /** For a duplicate: the ad to copy. */
  adId: z.string().optional(),
  dailyBudget: z.number().optional(),
  /** The render to publish, in the format that the server expects for publishing. */
  publish: z.looseObject({ adsetId: z.string() }).optional(),
  /** The name of the new ad of a duplicate. */
  name: z.string().optional(),
  reason: z.string().optional(),
})

export type AdChange = z.infer<typeof AdChangeFieldsSchema>
export type AdChangeAction = AdChange['action']

type Field = Exclude<keyof AdChange, 'action'>
type Refusal = readonly [path: Field, message: string]

/** A direct change at Meta that a new ticket carries instead of a plan. */
export const AdChangeSchema = AdChangeFieldsSchema.superRefine((change, context) => {
  for (const [path, message] of [...strayFields(change), ...ACTION_RULES[change.action](change)]) {
    context.addIssue({ code: 'custom', path: [path], message })
  }
})

/** The stored form of a change, whose rules were checked when it was filed. */
export const StoredAdChangeSchema = AdChangeFieldsSchema
export type StoredAdChange = AdChange

function strayFields({ action, dailyBudget, publish, name }: AdChange): Refusal[] {
  const refusals: Refusal[] = []
  if (action !== 'budget' && dailyBudget !== undefined)
    refusals.push(['dailyBudget', `A ${action} carries no daily budget`])
  if (action !== 'publish' && publish !== undefined)
    refusals.push(['publish', `A ${action} carries no render to publish`])
  if (action !== 'duplicate' && name !== undefined)
    refusals.push(['name', `A ${action} names no new ad`])
  return refusals
}

const namesOne = ({ campaignId, adsetId, adId }: AdChange) =>
  [campaignId, adsetId, adId].filter((id) => id !== undefined).length === 1

const refuseWhen = (...rules: [refused: boolean, path: Field, message: string][]): Refusal[] =>
  rules.filter(([refused]) => refused).map(([, path, message]) => [path, message])

const switchRules = (change: AdChange) =>
  refuseWhen([
    !namesOne(change),
    'adId',
    `A ${change.action} names exactly one of campaignId, adsetId or adId`,
  ])

const ACTION_RULES: Record<AdChangeAction, (change: AdChange) => Refusal[]> = {
  pause: switchRules,
  resume: switchRules,
  budget: (change) =>
    refuseWhen(
      [
        change.adId !== undefined || !namesOne(change),
        'adId',
        'A budget names the campaignId or the adsetId that holds the budget',
      ],
      [change.dailyBudget === undefined, 'dailyBudget', 'A budget carries the daily budget'],
    ),
  duplicate: (change) =>
    refuseWhen(
      [change.adId === undefined, 'adId', 'A duplicate names the ad to copy'],
      [change.campaignId !== undefined, 'campaignId', 'A duplicate names no campaign'],
    ),
  publish: ({ publish, adsetId, campaignId, adId }) =>
    refuseWhen(
      [publish === undefined, 'publish', 'A publish carries the render to publish'],
      [
        publish !== undefined && adsetId !== undefined && adsetId !== publish.adsetId,
        'adsetId',
        "The ad set of a publish is the render's, or left out",
      ],
      [campaignId !== undefined, 'campaignId', 'A publish names no campaign'],
      [adId !== undefined, 'adId', 'A publish names no ad'],
    ),
}
