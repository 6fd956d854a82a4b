import type { Plan } from '@plivan/contract/records/plan.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import {
  type Changed,
  ChangedSchema,
  type Order,
  OrderSchema,
  type Shown,
  ShownSchema,
} from '../orders/order.ts'
import type { Shop } from './shop.ts'
import { planOfRun, type TicketFile } from './ticket-file.ts'

/** One job of a plan: a number of videos or pictures of one product. */
export interface Work {
  media: Media
  count: number
  seconds: number
  /** The product's slug, or null for one that only the operator's photo shows. */
  product: string | null
  /** The title of the creative that the operator chose as the idea. */
  idea: string | null
  /** The idea of each result, regardless of the words on it. */
  ideas?: readonly string[] | undefined
  /** How the results must look. Ready films and pictures need no order. */
  order?: Order | undefined
  /** The product as it was when the plan was made. */
  shown?: Shown | undefined
  /** Results that were changed after a note. */
  changed?: Changed[] | undefined
  /** The pictures that were sent with the note on a version, by the id of its result. */
  sent?: Record<string, Sent & { version: number }> | undefined
  /** Whether the music of the changed result was removed. It then stays off. */
  isMuted?: boolean | undefined
  /** True if the plan lists the work as free. */
  isFree?: true
}

const SentSchema = ShownSchema.pick({ photo: true, logo: true }).partial()
/** Another photo of the product, or a logo. */
export type Sent = z.infer<typeof SentSchema>

const ArgsSchema = z.object({
  media: z.enum(['video', 'image']),
  count: z.int(),
  duration_sec: z.int(),
  product_slug: z.string().nullable(),
  idea: z.string().nullable(),
  ideas: z.array(z.string()).optional(),
  order: OrderSchema.optional(),
  shown: ShownSchema.optional(),
  changed: z.array(ChangedSchema).optional(),
  sent: z.record(z.string(), SentSchema.extend({ version: z.number() })).optional(),
  isMuted: z.boolean().optional(),
})

/** The arguments of a plan's paid step, from which `workOf` reads the work again. */
export const argsOf = (work: Work, shop: Shop): JsonObject => ({
  media: work.media,
  count: work.count,
  duration_sec: work.seconds,
  products: [shop.product(work.product)?.name ?? work.shown?.name ?? 'your product'],
  product_slug: work.product,
  idea: work.idea,
  ...(work.ideas && { ideas: [...work.ideas] }),
  ...(work.order && { order: work.order }),
  ...(work.shown && { shown: work.shown }),
  ...(work.changed && { changed: work.changed }),
  ...(work.sent && { sent: work.sent }),
  ...(work.isMuted && { isMuted: true }),
})

/** Caches the work by its arguments, because every change to a ticket reads it. */
const known = new WeakMap<JsonObject, { work: Work | undefined }>()

export function workOf(args: JsonObject): Work | undefined {
  const read = known.get(args) ?? { work: readWork(args) }
  known.set(args, read)
  return read.work
}

function readWork(args: JsonObject): Work | undefined {
  const read = ArgsSchema.safeParse(args)
  if (!read.success) return undefined
  const { duration_sec: seconds, product_slug: product, ...rest } = read.data
  return { ...rest, seconds, product }
}

/** What the pages show of a ticket's work before anything is made. */
export const paramsOf = ({ media, count, seconds, order }: Work): JsonObject => ({
  media,
  count,
  ...(media === 'video' && { video: { duration_sec: seconds, aspect: order?.shape ?? '9:16' } }),
})

/** The steps that make something. Those before them only prepare it. */
export const stepsThatMake = ({ planSteps }: Pick<Plan, 'planSteps'>) =>
  planSteps.filter(({ args }) => workOf(args))

/** The work of each job in the plan. */
export const workOfPlan = ({ planSteps }: Pick<Plan, 'planSteps'>) =>
  planSteps.flatMap(({ cost, args }): Work[] => {
    const work = workOf(args)
    if (!work) return []
    return [cost === 'free' ? { ...work, isFree: true } : work]
  })

/** The work of a ticket's own run, or undefined when it only reads figures. */
export const workOfRun = (file: TicketFile): Work | undefined => {
  const plan = planOfRun(file)
  return plan && workOfPlan(plan)[0]
}
