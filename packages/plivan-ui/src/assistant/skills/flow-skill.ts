import { FEATURE_LATER } from '../../core/feature-later.ts'
import { ROUTES } from '../../core/routes.ts'
import { moneyText, num } from '../../lib/figures.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import type { SkillReply } from './campaign-skill.ts'
import type { CardButton } from './reply-card.ts'

const COPY = ASSISTANT_COPY.flows

export interface AssistantFlow {
  id: string
  name: string
  template: string | null
  live: boolean
  /** The flow runs ads instead of sending messages. */
  ads: boolean
  /** The flow's trigger, in words and as an event. */
  trigger: string
  triggerDef: { event: string } | null
  /** How many people triggered the flow in the last `days` days. */
  people: { count: number; days: number } | null
  reached: number
  back: number
  recovered: number
  currency: string | undefined
}

const OPEN_RETARGETING = { label: COPY.open, route: ROUTES.retargeting }

/**
 * Answers a message about flows. Without a list of flows, the answer says that they are coming
 * soon.
 */
export function flowReply(
  message: string,
  flows: readonly AssistantFlow[] | undefined,
  features = FEATURE_LATER,
): SkillReply {
  const toAll: CardButton = { ...OPEN_RETARGETING, style: 'primary' }
  if (!features.retargeting || !flows) return { say: [COPY.soon], card: { buttons: [toAll] } }

  const flow = flowNamed(flows, message)
  if (flow?.ads) {
    const open: CardButton = { label: COPY.see, style: 'primary', route: ROUTES.flow(flow.id) }
    return { say: [{ b: flow.name }, COPY.ads], card: { buttons: [open] } }
  }
  const messages = flows.filter(({ ads }) => !ads)
  if (messages.length === 0) return { say: [COPY.none] }
  if (!flow) return { say: [summaryOf(messages)], card: { buttons: [toAll] } }
  return flow.live ? liveReply(flow, TURN_ON.test(message)) : offReply(flow)
}

/** Words that identify a flow by its purpose. */
const FLOW_WORDS: readonly [template: string, words: RegExp][] = [
  ['rt-checkout', /\b(?:checkouts?|carts?|abandon\w*)\b/i],
  ['rt-welcome', /\bwelcome\b/i],
  ['rt-browse', /\b(?:brows\w*|looked at)\b/i],
  ['rt-back', /\bback in stock\b/i],
  ['rt-winback', /\bwin-? ?back\b/i],
  ['rt-ads', /\bretargeting ads?\b/i],
]

function flowNamed(flows: readonly AssistantFlow[], message: string) {
  const words = message.toLowerCase()
  const [named] = flows
    .filter(({ name }) => name.trim() && words.includes(name.trim().toLowerCase()))
    .toSorted((a, b) => b.name.length - a.name.length)
  const template = FLOW_WORDS.find(([, meant]) => meant.test(message))?.[0]
  return named ?? flows.find((flow) => template !== undefined && flow.template === template)
}

function summaryOf(flows: readonly AssistantFlow[]) {
  const live = flows.filter((flow) => flow.live)
  const names = (live.length > 0 ? live : flows).map(({ name }) => name).join(', ')
  if (live.length === 0) return COPY.allOff(flows.length, names)
  const recovered = live.reduce((sum, flow) => sum + flow.recovered, 0)
  return COPY.live(live.length, names, moneyText(recovered, flows[0]?.currency))
}

const TURN_ON = /\b(?:turn|switch)\b.*\bon\b|\b(?:start|enable|activate)\b/i

function liveReply(
  { id, name, reached, back, recovered, currency }: AssistantFlow,
  isAskedOn: boolean,
): SkillReply {
  const money = moneyText(recovered, currency)
  return {
    say: [{ b: name }, (isAskedOn ? COPY.already : '') + COPY.went(num(reached), num(back), money)],
    card: {
      head: { ico: 'target', title: name, meta: COPY.liveMeta },
      kv: [
        { k: COPY.rows.reached, v: num(reached), strong: true },
        { k: COPY.rows.back, v: num(back) },
        { k: COPY.rows.recovered, v: money },
      ],
      buttons: [
        { label: COPY.see, style: 'ghost', route: ROUTES.flow(id) },
        { ...OPEN_RETARGETING, style: 'primary' },
      ],
    },
  }
}

function offReply({ id, name, trigger, triggerDef, people }: AssistantFlow): SkillReply {
  const startsWhen = { k: COPY.rows.startsWhen, v: trigger, strong: true }
  const route = ROUTES.flow(id)
  if (!triggerDef) {
    return {
      say: [{ b: name }, COPY.withoutEvent],
      card: {
        head: { ico: 'target', title: name, meta: COPY.pickMeta },
        kv: [startsWhen],
        buttons: [
          { ...OPEN_RETARGETING, style: 'ghost' },
          { label: COPY.pickEvent, style: 'primary', route },
        ],
      },
    }
  }
  const who = people ? COPY.who(num(people.count), people.days) : COPY.whoUnknown
  return {
    say: [{ b: name }, people ? COPY.off(who) : COPY.offUncounted],
    card: {
      head: { ico: 'target', title: name, meta: ASSISTANT_COPY.review },
      kv: [startsWhen, { k: COPY.rows.who, v: who }],
      buttons: [
        { label: COPY.steps, style: 'ghost', route },
        { label: COPY.turnOn, style: 'primary', action: { type: 'flow-on', flowId: id } },
      ],
      applied: { done: [COPY.applied, { link: COPY.see, route }], say: [COPY.appliedSay(name)] },
    },
  }
}
