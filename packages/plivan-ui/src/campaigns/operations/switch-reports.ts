import type { EventProperties } from '../../core/analytics/track.ts'
import type { switchAds, SwitchWish } from './switch-ads.ts'

type Outcome = Awaited<ReturnType<typeof switchAds>>

/** Returns the product events for switched ads: one for those turned on, one for those paused. */
export const switchesAnswered = (
  asked: readonly SwitchWish[],
  { moved, failed, result }: Outcome,
  from: 'ad_switch' | 'turn_on_all' | 'just_published_switch',
): EventProperties[] =>
  [true, false].flatMap((on) => {
    const count = (targets: readonly SwitchWish[]) =>
      targets.filter((target) => target.on === on).length
    if (count(asked) === 0) return []
    return {
      ads_count: count(asked),
      to: on ? 'on' : 'off',
      // Only turning on has a button for all ads, so a pause always comes from a single switch.
      from: from === 'turn_on_all' && !on ? 'just_published_switch' : from,
      ok: count(moved) > 0,
      failed_count: count(failed),
      hold: !result.ok && result.why === 'held',
    }
  })
