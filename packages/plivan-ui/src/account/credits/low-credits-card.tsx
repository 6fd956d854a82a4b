import { type KeyboardEvent, useRef } from 'react'
import { useNavigate } from 'react-router'
import '../../core/adapters/seen-adapter.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { ROUTES } from '../../core/routes.ts'
import { type UiState, useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { useWindowOpen } from '../../kit/layers/window-open.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { toneSoftClass } from '../../kit/look/tones.ts'
import { Progress } from '../../kit/progress/progress.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { planName } from '../entry/plan-catalogue.ts'
import { useSale } from '../entry/sale.ts'
import { PLANS_COPY } from '../plans/plans-copy.ts'
import { CREDITS_COPY } from './credits-copy.ts'
import { creditsLowBar, creditsLowWords } from './low-words.ts'
import { useAccountKey, useLowCredits } from './use-low-credits.ts'
import { usePlanAbove } from './use-plan-above.ts'

const COPY = CREDITS_COPY.low

/** Warns that credits are running out, and offers more of them. */
export function LowCreditsToast() {
  const account = useAccountKey()
  return account && <LowCreditsCard key={account} account={account} />
}

/** Whether the page already shows credits or plans, or something that must not be covered. */
const useIsPageBusy = () => {
  const inWindow = useWindowOpen()
  return (
    useUiStore(
      (ui) =>
        ui.plansOpen ||
        ui.creditsBuyOpen ||
        ui.creditsHistoryOpen ||
        ui.creditsOpen ||
        ui.tourActive ||
        ui.creditsStrips > 0,
    ) || inWindow
  )
}

function rightOffsetClass({ assistantOpen, assistantWide }: UiState) {
  if (!assistantOpen) return '[--right:24px]'
  return assistantWide
    ? '[--right:calc(var(--container-assistant-wide)+24px)]'
    : '[--right:calc(var(--container-assistant)+24px)]'
}

function LowCreditsCard({ account }: { account: string }) {
  const { credits, level, asked, due, held, close } = useLowCredits(account)
  const { balance, plan, monthly, resetsAt, priceList } = credits
  const { settled, above, name } = usePlanAbove(plan, asked)
  const elsewhere = useIsPageBusy()
  const sale = useSale()
  // New operators first see the welcome card, which has the same position.
  const { tour: isWelcomed } = useAdapterSnapshot(useAdapter('seen'))
  const place = useUiStore(rightOffsetClass)
  const card = useRef<HTMLDivElement>(null)
  const navigate = useNavigate()
  if (level === 0 || balance === null || !asked || !settled || elsewhere || held) return null
  if (isWelcomed === false) return null

  const tone = level === 3 ? 'red' : 'amber'
  const month = { name: name ?? (plan && planName(plan)), monthly, resetsAt }
  const words = creditsLowWords(level, balance, priceList, month)
  const bar = creditsLowBar(balance, monthly)
  const canUpgrade = above && !due
  const { openPlans, openBuyCredits } = useUiStore.getState()

  function dismiss() {
    const hadFocus = card.current?.contains(document.activeElement)
    close()
    if (hadFocus) document.querySelector<HTMLElement>('[data-testid=credits-button]')?.focus()
  }
  function closeByKey(event: KeyboardEvent) {
    if (event.key !== 'Escape') return
    event.stopPropagation()
    dismiss()
  }
  function upgrade() {
    close()
    openPlans('low_credits', { why: COPY.plansWhy(num(balance ?? 0), balance === 1) })
  }
  function buy() {
    close()
    openBuyCredits('low_credits')
  }
  function updateCard() {
    close()
    void navigate(ROUTES.settingsBilling)
  }

  return (
    // Escape closes the card from any of its buttons.
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions
    <div
      ref={card}
      onKeyDown={closeByKey}
      data-testid="low-credits"
      className={cn(
        'fixed right-(--right) bottom-6 z-30 w-80 animate-rise rounded-lg bg-bg-4 p-4 shadow-pop',
        // Moves next to the panel of running work, which would otherwise cover the card, but not out
        // of a narrow window.
        'in-[body:has(#generating-panel)]:mr-[clamp(0px,100vw-var(--right)-332px,384px)]',
        'in-[body:has(#tour-welcome)]:hidden',
        place,
      )}
    >
      <output className="flex gap-3 pr-6">
        <span
          className={cn(
            'grid size-9 shrink-0 place-items-center rounded-pill',
            toneSoftClass(tone),
          )}
        >
          <Icon name="credit" />
        </span>
        <span className="text-13 text-ink-2">
          <b className="block text-14 font-semibold text-ink-1">{words.title}</b>
          {words.strong && <b className="font-semibold text-ink-1">{words.strong}</b>}
          {due ? COPY.due : words.rest}
        </span>
      </output>
      {bar !== null && <Progress className="mt-3" value={bar} tone={tone} label={COPY.bar} />}
      <div className="mt-4 flex gap-2 *:grow">
        {canUpgrade && (
          <Button size="sm" variant="primary" onClick={upgrade}>
            {sale ? COPY.upgradeSale(PLANS_COPY.sale.discount(sale.tag)) : COPY.upgrade}
          </Button>
        )}
        <Button
          size="sm"
          variant={canUpgrade ? 'secondary' : 'primary'}
          onClick={due ? updateCard : buy}
        >
          {due ? COPY.card : COPY.buy}
        </Button>
      </div>
      <Button
        size="icon-xs"
        variant="ghost"
        className="absolute top-2.5 right-2.5"
        title={COPY.close}
        aria-label={COPY.close}
        onClick={dismiss}
      >
        <Icon name="x" />
      </Button>
    </div>
  )
}
