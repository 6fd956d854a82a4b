import { DEMO_ACCOUNTS, demoId } from '../accounts/demo-accounts.ts'
import type { Change } from '../store/store.ts'

const MINUTE_MS = 60_000
const DAY_MS = 24 * 60 * MINUTE_MS

/** An unread answer, a read one, and a message that is not answered yet. */
export function seedSupport(change: Change) {
  const ago = (ms: number) => new Date(Date.parse(change.at) - ms).toISOString()
  for (const { email, organization, begins } of DEMO_ACCOUNTS) {
    if (!organization?.plan || begins) continue
    const common = {
      accountId: demoId('account', email),
      plan: organization.plan,
      from: 'help',
      unread: false,
    } as const
    const id = (name: string) => `support-${demoId('account', email)}-${name}`
    change.put('supportThreads', {
      ...common,
      id: id('charged'),
      title: 'Charged twice for one month',
      status: 'answered',
      unread: true,
      from: 'assistant',
      page: { route: '/settings/billing', title: 'Settings' },
      messages: [
        {
          author: 'operator',
          text: 'We paid twice for this month. Which payment comes back, and when?',
          createdAt: ago(DAY_MS),
        },
        {
          author: 'team',
          authorName: 'Nora',
          text: 'Sorry about that. The second payment was ours to stop. It is on its way back and should show within three days.',
          createdAt: ago(12 * MINUTE_MS),
        },
      ],
    })
    change.put('supportThreads', {
      ...common,
      id: id('logo'),
      title: 'Logo looks soft on square videos',
      status: 'answered',
      page: { route: '/library', title: 'Library' },
      messages: [
        {
          author: 'operator',
          text: 'Our logo looks soft on square videos. Is the file too small?',
          createdAt: ago(20 * DAY_MS),
          screenshotName: 'soft-logo.png',
        },
        {
          author: 'team',
          authorName: 'Emil',
          text: 'Yes, it is 200 pixels wide. Upload one with 800, and new videos will have it sharp.',
          createdAt: ago(19 * DAY_MS),
        },
      ],
    })
    change.put('supportThreads', {
      ...common,
      id: id('hours'),
      title: 'Can ads run only in the evening?',
      status: 'waiting',
      page: { route: '/campaigns', title: 'Campaigns' },
      messages: [
        {
          author: 'operator',
          text: 'Can ads run only in the evening? Most of our orders come after eight.',
          createdAt: ago(50 * MINUTE_MS),
        },
      ],
    })
  }
}
