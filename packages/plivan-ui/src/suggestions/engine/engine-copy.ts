import { fx } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'

export const JUDGE_COPY = {
  brief: (roas: number | null, purchases: number, spend: string) =>
    purchases > 0
      ? `${fx(roas)} return, ${plural(purchases, 'sale')} for ${spend}`
      : `no sale for ${spend}`,
  carries: (winners: number, budget: string) =>
    `${winners === 1 ? 'one winner carries' : `${winners} winners carry`} ${budget} a day`,
}

const them = (count: number) => (count === 1 ? 'it' : 'them')
const all = (count: number) => (count === 2 ? 'both' : `all ${count}`)

/** Joins the parts of the text that explains how a rule decides. */
export const howOf = (...parts: string[]) => parts.join(' · ')

const paused = (ads: string) => `Paused ${ads} · Meta applies it within minutes`
const pauses = (count: number) => `Pauses ${them(count)} on Meta, within minutes`
const pauseVerb = (count: number) => (count === 1 ? 'Pause it' : `Pause ${all(count)}`)
const pausedOne = (name: string) => `Paused ${name}. Meta applies it within minutes.`
const pausedMany = (count: number) => `Paused ${count} ads. Meta applies it within minutes.`

export const CARD_COPY = {
  nothingElse: 'Nothing else changes',
  lifetimeReturn: 'lifetime return',
  noSale: 'spent over their lifetime · no sale',
  spent: 'spent over their lifetime',
  salesFor: (spend: string) => `sales for ${spend}`,
  review: 'Open Creative suggestions',
  source: (withToday: boolean) =>
    withToday ? 'Meta’s last 90 days and today' : 'Meta’s last 90 days',
  tierBands: (low: string, mid: string, high: string, from: string, to: string) =>
    `${low} under ${from} a day, ${mid} up to ${to}, ${high} above`,
  anyNumber: 'any number',

  leak: {
    verdicts: {
      close: (count: number, alone: boolean, learning: string) =>
        `${alone ? 'it' : count} spent through the ${learning} learning window with no sale`,
      hardLine: (count: number, alone: boolean, fallback: string) =>
        `${alone ? 'it costs' : `${count} cost`} more than ${fallback} a sale`,
    },
    title: (count: number, name: string) =>
      count === 1 ? `Pause “${name}”: it loses money` : `Pause the ${count} ads that lose money`,
    whyOne: (verdict: string, spend: string, sales: string) =>
      `${verdict.replace(/^it /, 'It ')}: ${spend} spent for ${sales} over its lifetime`,
    whyMany: (count: number, verdicts: readonly string[]) =>
      `These ${count} live ads earned a verdict: ${verdicts.join('; ')}`,
    how: (source: string, learning: string, significance: number, fallback: string) => [
      `Live ads · ${source}`,
      `judged once they spent ${learning} over their lifetime (or made ${significance} sales), later for an expensive product`,
      `no sale through that window, or more than ${fallback} a sale`,
    ],
    never: (ceiling: string, target: string) =>
      `never an ad that sells at ${ceiling} or less with a ${target} return, never an ad set’s last winner`,
    cameBack: 'came back in sales',
    sales: 'sales',
    does: (count: number, adset: string, spend: string) => [
      count === 1 ? `Pauses it in ${adset}, within minutes` : pauses(count),
      `${spend} went to ${them(count)} over ${count === 1 ? 'its' : 'their'} lifetime`,
    ],
    verb: pauseVerb,
    done: ([first = '', second = '', ...more]: readonly string[]) => {
      if (!second) return pausedOne(first)
      return more.length === 0 ? pausedOne(`${first} and ${second}`) : pausedMany(more.length + 2)
    },
    toast: paused,
  },

  win: {
    title: (count: number, name: string, replaced: readonly string[]) => {
      if (count > 1) return `Turn ${count} ads back on`
      return `Turn “${name}” back on${replaced.length > 0 ? ` in place of “${replaced.join(', ')}”` : ''}`
    },
    emergency: (adset: string, brief: string) =>
      `Nothing live in ${adset} has sold today. This one has ${brief} over its lifetime`,
    leader: (adset: string, brief: string) =>
      `${adset}’s last winner is fading and this one, a lifetime winner, is cleared to take its place (${brief})`,
    swap: (adset: string, brief: string, ceiling: string, fallback: string) =>
      `It sells cheaper than a live ad of ${adset} that sits in the ${ceiling}–${fallback} band (${brief})`,
    room: (adset: string, brief: string, target: string) =>
      `It sells at a ${target} return or better, as well as the live ads of ${adset}, and the ad set has room (${brief})`,
    whyMany: (count: number, target: string, sales: string, spend: string) =>
      `These ${count} paused ads sell at a ${target} return or better, as well as the live ads of their ad sets, and their ad sets have room: ${sales} for ${spend} over their lifetime`,
    how: (source: string, target: string, ceiling: string, fallback: string, minimums: string) => [
      `Paused ads · ${source}`,
      `a ${target} return or better at under ${ceiling} a sale (up to ${fallback} while no cheaper one waits)`,
      'as good as the live ads of its ad set with enough data to judge',
      `only into an ad set below its minimum of live ads (${minimums}) or short of a winner`,
    ],
    does: (count: number, adset: string, learning: string, replaced: readonly string[]) => [
      count === 1
        ? `Turns it back on in ${adset}. The budget stays as it is`
        : 'Turns them back on in their ad sets. The budgets stay as they are',
      ...(replaced.length > 0
        ? [
            `Then pauses ${replaced.join(', ')}, which ${replaced.length === 1 ? 'sells' : 'sell'} for more`,
          ]
        : []),
      `Meta re-learns for about 3 days; the ${learning} learning window judges ${them(count)} again`,
      replaced.length > 0
        ? `Undo turns ${replaced.join(', ')} back on, then pauses ${them(count)} again`
        : `Undo pauses ${them(count)} again`,
    ],
    verb: (count: number, recommended: boolean) => {
      if (count === 1) return recommended ? 'Turn on (recommended)' : 'Turn on'
      return recommended ? 'Turn on all' : `Turn on all ${count}`
    },
    done: (count: number, name: string, replaced: readonly string[]) => {
      const paused = replaced.length > 0 ? ` and paused ${replaced.join(', ')}` : ''
      return count === 1
        ? `Turned ${name} back on${paused}. Watch it for 3 days.`
        : `Turned ${count} ads back on${paused}. Watch them for 3 days.`
    },
    toast: (what: string, replaced: readonly string[]) =>
      `Turned on ${what}${replaced.length > 0 ? ` · paused ${replaced.join(', ')}` : ''}`,
  },

  duplicate: {
    title: (count: number, name: string) =>
      count === 1
        ? `Copy “${name}”: it beats the rest of its ad set`
        : `Copy ${count} standout ads`,
    whyOne: (multiplier: number, adset: string, brief: string) =>
      `A lifetime winner returning ${multiplier}× the next-best live ad of ${adset} (${brief}). A second ad with the same post tests it at more scale`,
    whyMany: (multiplier: number) =>
      `Each is a lifetime winner returning ${multiplier}× the next-best live ad of its ad set. A second ad with the same post tests each at more scale`,
    how: (source: string, top: number, spent: string, target: string, multiplier: number) => [
      `Live ads · ${source}`,
      `among the account’s lifetime winners (the top ${top}% by return × spend, ${spent} spent at ${target} or better)`,
      `a return ${multiplier}× the next-best live ad of its ad set with enough data to judge`,
      'copied once: no copy while one exists',
    ],
    does: (count: number, adset: string, copy: string, learning: string) => [
      count === 1
        ? `Makes a new ad in ${adset}, same creative and post, live: “${copy}”`
        : 'Makes a new ad in each ad set, same creative and post, live, named “… (scale copy)”',
      `${count === 1 ? 'It learns' : 'Each learns'} from scratch through the same ${learning} window`,
      'Undo takes the suggestion back; the copy stays on Meta. Pause it in Ads Manager',
    ],
    verb: (count: number) => (count === 1 ? 'Copy it' : `Copy all ${count}`),
    done: (count: number, name: string, copy: string) =>
      count === 1
        ? `Copied ${name} onto “${copy}”. Meta reviews the new ad, then it runs.`
        : `Copied ${count} ads. Meta reviews the new ads, then they run.`,
    toast: (what: string) => `Copied ${what}`,
  },

  budget: {
    title: (count: number, first: string, to: string) =>
      count === 1 ? `Lower “${first}” to ${to} a day` : `Lower ${count} budgets`,
    whyOne: (adset: string, brief: string) =>
      `${adset}’s last winner is fading and no paused winner can replace it: the budget comes down to what the rest can carry (${brief})`,
    whyMany:
      'In each ad set the last winner is fading with no paused winner to replace it: the budgets come down to what the rest can carry',
    how: (source: string, learning: string, fallback: string) => [
      `Live ad sets · ${source}`,
      `the last live winner is a pause candidate (no sale through the ${learning} window, or over ${fallback} a sale)`,
      'no paused winner passes the gates to replace it',
    ],
    downTo: (two: string, one: string, material: string) =>
      `down to the tier the remaining winners carry (${two} with two, ${one} with one), when the cut is ${material} a day or more`,
    aDay: 'a day',
    lessAWeek: 'less a week',
    does: (from: string, to: string, week: string) => [
      `Lowers the daily budget from ${from} to ${to}`,
      `About ${week} less a week`,
      `Undo puts it back to ${from}`,
    ],
    verb: (to: string) => `Lower to ${to}`,
    done: (count: number, first: string, to: string) =>
      count === 1
        ? `${first} now spends up to ${to} a day.`
        : `${count} budgets lowered to ${to} a day together.`,
    toast: (count: number, first: string, to: string) =>
      count === 1 ? `${first} · ${to} a day` : `${count} budgets lowered`,
    where: 'Open the campaign',
  },

  trim: {
    title: (sets: readonly string[], count: number) => {
      if (sets.length > 1) return `Pause ${count} ads over their ad sets’ limits`
      return `Trim “${sets[0]}”: pause ${count === 1 ? 'its weakest ad' : `its ${count} weakest ads`}`
    },
    why: (sets: readonly string[], count: number, spend: string, sales: string) =>
      sets.length > 1
        ? `${sets.length} ad sets run more ads than their budget tiers carry. These are the weakest on lifetime evidence`
        : `${sets[0]} runs more ads than its budget tier carries. ${count === 1 ? 'This one is' : 'These are'} the weakest on lifetime evidence (${spend} spent for ${sales})`,
    how: (source: string, maximums: string, learning: string) => [
      `Live ads · ${source}`,
      `an ad set over its maximum of live ads (${maximums})`,
      `weakest first: no sale after the ${learning} learning window, then no sale while learning, then the lowest lifetime return`,
      'a seller is never cut while a no-sale ad is live; never a keeper, a required winner or the last leader',
    ],
    does: (sets: readonly string[], count: number) => [
      pauses(count),
      `${sets.length > 1 ? 'Each ad set' : sets[0]} comes back to its tier maximum`,
    ],
    verb: pauseVerb,
    done: (count: number, name: string) => (count === 1 ? pausedOne(name) : pausedMany(count)),
    toast: paused,
  },
}

export const RULES_COPY = {
  working: (ceiling: string, target: string, multiplier: string) =>
    `A paused ad that sells at under ${ceiling} a sale with a ${target} return or better, as good as the live ads of its ad set, is turned back on when the ad set is below its minimum of live ads; a live ad among the account’s lifetime winners that returns ${multiplier}× the next-best live ad of its ad set is copied onto a second ad, same creative, to test it at more scale.`,
  broken: (learning: string, sales: number, fallback: string, ceiling: string, target: string) =>
    `A live ad is judged only once it spent ${learning} (or made ${sales} sales), and later if its product is expensive: then one with no sale, or costing more than ${fallback} a sale, is paused, never an ad that sells at ${ceiling} or less with a ${target} return, never an ad set’s last winner. An ad set over its maximum of live ads loses its weakest; one whose last winner fades with no replacement gets its budget lowered to what the rest can carry.`,
}

export const LIMIT_COPY = {
  noCreative: 'No creative on Meta: outside the limit you set',
  noBudget: 'No daily budget to judge it by: outside the limit you set',
  above: (daily: string, limit: string) =>
    `Runs on ${daily} a day, above the ${limit} a day of your limit`,
}

export const LEVELS_COPY = {
  levels: {
    suggest: { label: 'Suggest only', hint: 'Nothing happens before you say yes' },
    act: {
      label: 'Act with limits',
      hint: 'Small steps happen by themselves, and you can undo them',
    },
    auto: { label: 'Autopilot', hint: 'Everything here happens by itself, and you can undo it' },
  },
  families: {
    creatives: {
      name: 'Creatives',
      sub: 'Videos and images for the Library',
      limit: () => 'Drafts only · nothing posts or runs without a yes',
    },
    budgets: {
      name: 'Campaign budgets',
      sub: 'Raising or lowering a daily budget',
      limit: (most: string) => `Changes up to ${most} a day · asks above that`,
    },
    flows: {
      name: 'Retargeting flows',
      sub: 'Turning flows on and off',
      limit: () => 'Flows without a discount code · asks for the ones with one',
    },
    campaigns: {
      name: 'Ads',
      sub: 'Running a creative in a campaign',
      limit: (most: string) => `Existing creatives, up to ${most} a day`,
    },
    emails: {
      name: 'Emails and SMS',
      sub: 'One-off sends',
      limit: () => 'Under 100 people · asks for more',
    },
  },
  label: {
    suggest: 'Autonomy · suggest only',
    auto: 'Autonomy · autopilot',
    some: (on: number, all: number) => `Autonomy · ${on} of ${all} on`,
  },
}
