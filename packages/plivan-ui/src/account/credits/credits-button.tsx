import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '../../kit/layers/popover.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { cn } from '../../lib/cn.ts'
import { useCredits } from '../entry/credits.ts'
import { lockHolds } from '../entry/plan-lock.ts'
import { CREDITS_COPY } from './credits-copy.ts'
import { CreditsPanel } from './credits-panel.tsx'

/** The balance in the top bar. Opens the credits panel. */
export function CreditsButton() {
  const credits = useCredits()
  const open = useUiStore((ui) => ui.creditsOpen)
  const balanceBefore = useUiStore((ui) => ui.creditsAwaitingPurchase)
  const choosesPlan = usePlivan(({ session }) => session?.platform !== 'enterprise')
  const { openCredits, closeCredits, openCreditHistory, openPlans } = useUiStore.getState()
  const { pathname } = useLocation()
  // Closes the panel after any navigation.
  useEffect(closeCredits, [closeCredits, pathname])
  const { balance, balanceText, low } = credits
  const label = CREDITS_COPY.button(balanceText)
  const awaiting = balanceBefore !== null && (balance === null || balance <= balanceBefore)
  useEffect(() => {
    // Forgets the awaited purchase once it has arrived. Otherwise a balance that falls later would
    // look as if the purchase were still on its way.
    if (balanceBefore !== null && !awaiting) useUiStore.getState().setAwaitingPurchase(null)
  }, [balanceBefore, awaiting])

  function buy() {
    closeCredits()
    if (!lockHolds('credits', 'credits_panel'))
      useUiStore.getState().openBuyCredits('credits_panel')
  }

  return (
    <Popover open={open} onOpenChange={(next) => (next ? openCredits() : closeCredits())}>
      <PopoverTrigger asChild>
        <Button
          variant="ghost"
          data-testid="credits-button"
          data-tour-anchor="credits"
          title={label}
          aria-label={label}
          className="min-w-16 px-2.5 font-semibold text-ink-1 tabular-nums"
        >
          {awaiting ? (
            <Spinner />
          ) : (
            <Icon name="credit" className={low ? 'text-amber' : 'text-blue'} />
          )}
          {/* The key replays the animation whenever the balance changes. */}
          <span key={balance} className={cn(balance !== null && 'animate-credit-spend')}>
            {balanceText}
          </span>
        </Button>
      </PopoverTrigger>
      <PopoverContent align="end" aria-label={label} className="w-80 p-5">
        <CreditsPanel
          credits={credits}
          onHistory={() => openCreditHistory()}
          onPlans={choosesPlan ? () => openPlans('credits_panel') : undefined}
          onBuy={buy}
        />
      </PopoverContent>
    </Popover>
  )
}
