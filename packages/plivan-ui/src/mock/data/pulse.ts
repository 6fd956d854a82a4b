import { specRoute } from '../../core/legacy-address.ts'
import type { PulseCard } from '../../data/figures/pulse.ts'

const campaigns = (path = '') => specRoute(`#marketing/campaigns${path}`)

const driver = (name: string, share: string, path: string) => ({
  name,
  share: `explains ${share}`,
  route: campaigns(path),
})

const PET_REELS = '/pet/cp-1/as-1'
const GIFT_STORIES = '/coasters/cp-2/as-4'

/** A card with an action and the route that it opens. */
type MockPulseCard = PulseCard & { verb: string; route: string }

/** Recent changes in the sample shop, and their causes. */
export const mockPulse: readonly MockPulseCard[] = [
  {
    id: 'pl-1',
    tone: 'red',
    metric: 'Cost per order from ads',
    from: '$6.40',
    to: '$7.92',
    delta: '+24%',
    because:
      'Two ads cost far more per order than the product can afford: the gift-wrap image ($18) and the coasters in Stories ($28).',
    driven: [
      driver('Gift shoppers · Stories', '61%', GIFT_STORIES),
      driver('Gift wrap · Reels', '39%', PET_REELS),
    ],
    verb: 'Pause them',
    route: campaigns('/review'),
  },
  {
    id: 'pl-2',
    tone: 'amber',
    metric: 'Click rate on ads',
    from: '2.6%',
    to: '2.1%',
    delta: '−19%',
    because:
      'The unboxing reel has been seen 4.2 times per person; people scroll past what they already know.',
    driven: [driver('Unboxing · Reels', '83%', PET_REELS)],
    verb: 'Make a new version',
    route: specRoute('#marketing/plivan/p-1'),
  },
  {
    id: 'pl-3',
    tone: 'green',
    metric: 'Orders from ads',
    from: '31',
    to: '36',
    delta: '+16%',
    because:
      'Pet lovers · Reels kept its $5.24 per order even though it hit its budget cap by 4 pm on 5 days.',
    driven: [driver('Pet lovers · Reels', '90%', '/pet/cp-1')],
    verb: 'Raise the budget',
    route: campaigns(),
  },
  {
    id: 'pl-4',
    tone: 'amber',
    metric: 'Add to carts from ads',
    from: '103',
    to: '94',
    delta: '−9%',
    because: 'Fewer people reach the cart from Stories; the Feed placements held.',
    driven: [
      driver('Gift shoppers · Stories', '70%', GIFT_STORIES),
      driver('People like your buyers · Stories', '30%', '/pet/cp-1/as-2'),
    ],
    verb: 'Open the ad set',
    route: campaigns(GIFT_STORIES),
  },
  {
    id: 'pl-5',
    tone: 'green',
    metric: 'CPM on ads',
    from: '$6.72',
    to: '$6.51',
    delta: '−3%',
    because: 'Reels placements got cheaper as the unboxing reel kept its engagement.',
    driven: [driver('Pet lovers · Reels', '80%', PET_REELS)],
    verb: 'Open the ad set',
    route: campaigns(PET_REELS),
  },
]
