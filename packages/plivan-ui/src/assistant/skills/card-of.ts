import type { AskCard } from '@plivan/contract/records/assistant.ts'
import type { Platform } from '@plivan/contract/records/session.ts'
import { ROUTES } from '../../core/routes.ts'
import { chatPageName } from '../../frame/face.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { num, usd, usdShort } from '../../lib/figures.ts'
import { formatDate } from '../../lib/format-time.ts'
import { CARD_BUTTONS_MAX } from '../assistant-constants.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { type CardButton, handoverCard, type ReplyCard } from './reply-card.ts'

const COPY = ASSISTANT_COPY.ask

/** The Data page with the cursor in its question field. */
const DATA_ASK_ROUTE = ROUTES.dataSub('ask')

interface CardContext {
  platform: Platform
  /** The currency of the ad account. */
  currency: string | undefined
  /** What the operator asked for, in their own words. */
  request: string
  /** The render that the operator asked about. */
  mediaAssetId?: string | undefined
}

type CardKind<Kind extends AskCard['kind']> = Extract<AskCard, { kind: Kind }>

/** Builds the card that the server sent. Undefined for a "plain" one, which is shown as text. */
export function cardOf(card: AskCard, context: CardContext): ReplyCard | undefined {
  const { platform, request, mediaAssetId } = context
  const generate = (words: string) => generateCard(words, card.kind, platform, mediaAssetId)
  switch (card.kind) {
    case 'numbers':
      return {
        head: { ico: 'chart', title: card.title, meta: COPY.numbersMeta },
        kv: card.items.map(({ label, value, delta }) => ({
          k: label,
          v: delta ? `${value} · ${delta}` : value,
        })),
        buttons: [{ label: COPY.openData, style: 'ghost', route: DATA_ASK_ROUTE }],
      }
    case 'campaign':
      return campaignCard(card, context)
    case 'creative':
      return generate(request || COPY.make[formatMedia(card.format)])
    case 'product': {
      const name = card.name.trim()
      return generate(name ? COPY.videoFor(name) : request || COPY.make.video)
    }
    case 'open_generate':
      return generate(card.words.trim() || request || COPY.make.video)
    case 'discount':
      return discountCard(card)
    case 'facts': {
      const buttons = factButtons(card.actions ?? [])
      return {
        head: {
          ico: FACT_ICONS[card.topic] ?? 'info',
          title: card.title,
          ...(card.meta?.trim() && { meta: card.meta.trim() }),
        },
        kv: card.rows.map(({ label, value, strong }) => ({ k: label, v: value, strong })),
        ...(buttons.length > 0 && { buttons }),
      }
    }
    case 'credits_short': {
      const plan = card.nextPlan?.name.trim()
      const buy = { label: COPY.buyCredits, action: opens('buy-credits') }
      return {
        buttons: plan
          ? [
              { ...buy, style: 'ghost' },
              { label: COPY.upgradeTo(plan), style: 'primary', action: opens('plans') },
            ]
          : [{ ...buy, style: 'primary' }],
      }
    }
    case 'support_message':
      return handoverCard(card.draft, card.askFirst ? 'offer' : 'open')
    case 'plain':
      return undefined
  }
}

/** The names of picture formats contain one of these words. */
const formatMedia = (format = '' as string | null) =>
  /image|picture|photo/i.test(format ?? '') ? 'image' : 'video'

/** A card that offers to start a chat with these words. */
export const generateCard = (
  words: string,
  kind: string,
  platform: Platform,
  mediaAssetId?: string,
): ReplyCard => ({
  head: { ico: 'generate', title: COPY.generateHead, meta: COPY.generateMeta },
  note: `“${words}”`,
  buttons: [
    {
      label: COPY.openGenerate(chatPageName(platform)),
      style: 'primary',
      action: { type: 'generate', words, card: kind, ...(mediaAssetId && { mediaAssetId }) },
    },
  ],
})

function campaignCard(card: CardKind<'campaign'>, { currency }: CardContext): ReplyCard {
  const { dailyBudget, spend, purchases, roas, note } = card
  const { rows } = COPY
  const shown = [
    { k: rows.dailyBudget, v: dailyBudget, write: (n: number) => COPY.aDay(usdShort(n, currency)) },
    { k: rows.spend, v: spend, write: (n: number) => usd(n, currency) },
    { k: rows.purchases, v: purchases, write: (n: number) => num(Math.round(n)) },
    { k: rows.roas, v: roas, write: (n: number) => `${n.toFixed(2)}×` },
  ]
  return {
    head: { ico: 'megaphone', title: card.name, meta: card.status ?? COPY.campaignMeta },
    kv: shown.flatMap(({ k, v, write }) => (v == null ? [] : { k, v: write(v) })),
    ...(note && { note }),
    buttons: [{ label: COPY.openCampaigns, style: 'primary', route: ROUTES.campaigns }],
  }
}

function discountCard(card: CardKind<'discount'>): ReplyCard {
  const { code, percentOff, amountOff, currency, endsAt, note } = card
  const off = offText(percentOff, amountOff, currency)
  const text = COPY.withCode(off, code)
  // `endsAt` may also be text instead of a date.
  const end = endsAt && /^\d{4}-\d\d-\d\dT/.test(endsAt) ? formatDate(endsAt) : endsAt
  return {
    head: { ico: 'tag', title: COPY.discountTitle, meta: COPY.discountMeta },
    kv: [
      { k: COPY.rows.code, v: code, strong: true, mono: true },
      ...(off ? [{ k: COPY.rows.off, v: off }] : []),
      ...(end ? [{ k: COPY.rows.endsAt, v: end }] : []),
    ],
    ...(note && { note }),
    buttons: [
      { label: COPY.notNow, style: 'ghost', action: { type: 'dismiss' } },
      {
        label: COPY.saveCode,
        style: 'primary',
        action: { type: 'discount', code, pct: percentOff ?? 0, text },
      },
    ],
    applied: {
      done: [COPY.discountApplied(code)],
      toast: COPY.discountToast(code),
      say: [COPY.discountAppliedSay(text)],
    },
    dismissed: { say: [COPY.dismissedSay] },
  }
}

type Maybe<Value> = Value | null | undefined

function offText(percent: Maybe<number>, amount: Maybe<number>, currency: Maybe<string>) {
  if (percent != null) return COPY.off.percent(percent)
  return amount == null ? '' : COPY.off.amount(usdShort(amount, currency))
}

const FACT_ICONS: Partial<Record<string, IconName>> = {
  credits: 'credit',
  plan: 'card',
  billing: 'receipt',
  chat: 'message',
  connections: 'link',
}

type FactAction = NonNullable<CardKind<'facts'>['actions']>[number]

/** Returns at most three buttons, one of them primary, without duplicates. */
function factButtons(actions: readonly FactAction[]) {
  const buttons: CardButton[] = []
  for (const action of actions) {
    const isFirst = !buttons.some(({ style }) => style === 'primary')
    const button = factButton(action, isFirst && action.primary === true)
    if (button && !buttons.some(({ label }) => label === button.label)) buttons.push(button)
  }
  return buttons.slice(0, CARD_BUTTONS_MAX)
}

function factButton({ kind, ticketId }: FactAction, primary: boolean): CardButton | null {
  if (!isFactAction(kind)) return null
  const chat = ticketId?.trim()
  if (kind === 'open_chat' && !chat) return null
  const leads = kind === 'open_chat' ? { route: ROUTES.task(chat ?? '') } : FACT_ACTIONS[kind]
  return { label: COPY.actions[kind], style: primary ? 'primary' : 'ghost', ...leads }
}

const isFactAction = (kind: string): kind is keyof typeof COPY.actions =>
  Object.hasOwn(COPY.actions, kind)

const opens = (window: 'plans' | 'buy-credits' | 'credit-history') =>
  ({ type: 'open', window }) as const

const FACT_ACTIONS = {
  buy_credits: { action: opens('buy-credits') },
  change_plan: { action: opens('plans') },
  see_plans: { action: opens('plans') },
  credit_history: { action: opens('credit-history') },
  open_billing: { route: ROUTES.settingsBilling },
  connect_meta: { route: ROUTES.settingsMetaConnect },
}
