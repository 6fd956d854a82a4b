import type { Plan, PlanStep } from '@plivan/contract/records/plan.ts'
import type { Json, JsonObject } from '@plivan/contract/records/shared.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { matchedCount, plural } from '../../../lib/words.ts'
import { listOf } from '../../../work/results/json-fields.ts'
import { videoSeconds } from '../../../work/results/ticket-media.ts'
import { kindOf } from './plan-kind.ts'

interface CostPart {
  kind: Media
  count: number
  /** The length of one video. Null for a picture, or if the plan does not say. */
  seconds: number | null
}

/** The videos and pictures that a plan spends credits on. */
export interface PlanCost {
  /** Whether any step is paid. `parts` leaves out a paid step that does not say what it makes. */
  spends: boolean
  parts: CostPart[]
}

type Planned = Pick<Plan, 'planSteps'>

export function planCost(plan: Planned | null | undefined): PlanCost {
  const paid = plan?.planSteps.filter(({ cost }) => cost === 'paid') ?? []
  const parts = paid.flatMap((step): CostPart[] => {
    const kind = kindOf(step)
    if (!kind) return []
    const seconds = kind === 'video' ? secondsOf(step) : null
    return [{ kind, count: countOf(step, kind), seconds }]
  })
  return { spends: paid.length > 0, parts }
}

/** A count in the arguments is per product. A count in the label is the total. */
function countOf({ args, label }: PlanStep, kind: Media) {
  const each = wholeCount(args.count) ?? wholeCount(args.n)
  const words = label.replace(LENGTH, '').replace(SHAPES, '').replace(MADE_AS, '$1s')
  const told = each ? null : matchedCount(COUNTED[kind].exec(words) ?? [])
  return told ?? (each ?? 1) * productsOf(args)
}

/** "3 short videos" */
const COUNTED: Readonly<Record<Media, RegExp>> = {
  video: /\b(\d+)\s+(?:[\w-]+\s+)?videos?\b/i,
  image: /\b(\d+)\s+(?:[\w-]+\s+)?(?:images?|pictures?|photos?)\b/i,
}
/** "3 video ads" and "3 video ad variations" are 3 videos. */
const MADE_AS =
  /\b(video|image|picture|photo)(?:\s+ads?)?\s+(?:ads|clips|concepts|creatives|options|variants|variations|versions)\b/gi
/** "15 s", "a 15-second video", "15 to 20 seconds", "15 Sekunden" */
const LENGTH = /\b(?:\d+ to )?(\d+)[\s-]*s(?:e[ck]s?|e(?:con|kun|gun)d\w*)?\b/i
/** "a 9:16 video" */
const SHAPES = /\b\d+:\d+\b/g

const wholeCount = (value: Json | undefined) =>
  typeof value === 'number' && Number.isInteger(value) && value >= 1 ? value : null

/** The number of products for which a step makes videos or pictures. */
const productsOf = ({ products, new_products: added, new_product_links: links }: JsonObject) =>
  Math.max(
    1,
    [products, added, links].reduce<number>((sum, list) => sum + listOf(list).length, 0),
  )

function secondsOf({ args, label }: PlanStep) {
  const told = args.duration_sec ?? args.seconds ?? videoSeconds(args)
  return typeof told === 'number' && told > 0 ? told : Number(LENGTH.exec(label)?.[1]) || null
}

/** Returns the price of videos or pictures in credits. */
export type Price = (kind: Media, count: number, seconds: number | null) => number

export const planCredits = ({ parts }: PlanCost, price: Price) =>
  parts.reduce((sum, { kind, count, seconds }) => sum + price(kind, count, seconds), 0)

/** "2 videos and 1 image" */
export function planCostWhat({ parts }: PlanCost) {
  const amounts = (['video', 'image'] as const).map((kind) => {
    const count = countIn(parts, kind)
    return count > 0 ? plural(count, kind) : ''
  })
  return amounts.filter(Boolean).join(' and ')
}

export const countIn = (parts: readonly CostPart[], kind: Media) =>
  parts.reduce((sum, part) => sum + (part.kind === kind ? part.count : 0), 0)

/** The videos that one step of a plan makes. */
export interface VideoRange {
  /** The number of the step's first video, counted from 1 across the whole plan. */
  start: number
  videos: number
  args: JsonObject
}

export function planVideoSteps(planSteps: readonly PlanStep[]): VideoRange[] {
  let start = 1
  return planSteps.flatMap(({ skill, args }) => {
    if (skill !== 'run_ad_pipeline' || args.media !== 'video') return []
    const range = { start, videos: (wholeCount(args.count) ?? 1) * productsOf(args), args }
    start += range.videos
    return [range]
  })
}
