import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { type OnboardingRecord, pendingOnboarding } from '../gate/onboarding-record.ts'
import { industryOfSubject } from '../start/ad-subjects.ts'
import type { SignInState } from './sign-in-state.ts'

/** The record to store. The start steps stay unfinished while `finishedAt` is null. */
export function recordOf(state: SignInState, finishedAt: string | null): OnboardingRecord {
  const stored = pendingOnboarding()
  const photos = [...(stored?.photos ?? []), ...state.photos.map(({ id }) => id)]
  return {
    who: state.who,
    joined: state.joined,
    ...industryOfSubject(state.what, state.thing),
    // Older records may hold a wanted plan. Today the plan is chosen after the start steps.
    plan: stored?.plan ?? 'free',
    cycle: stored?.cycle ?? 'yearly',
    brandId: state.brand?.id ?? state.brandId,
    what: state.what,
    thing: state.thing.trim() || null,
    link: state.website.trim() || null,
    photos: [...new Set(photos)],
    finishedAt,
    lookAround: finishedAt !== null || (stored?.lookAround ?? false),
    plansSeenAt: stored?.plansSeenAt ?? null,
  }
}

/** Tells the server what the account sells. A failure is ignored. */
export async function tellIndustry({ industry, industryOther }: OnboardingRecord) {
  if (!industry) return
  const user = await api.accountIndustry({ industry, industryOther }).catch(() => null)
  const { session } = usePlivan.getState()
  if (user && session) usePlivan.setState({ session: { ...session, user } })
}
