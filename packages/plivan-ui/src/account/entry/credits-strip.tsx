import { useRef } from 'react'
import { useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { CREDITS_COPY } from '../credits/credits-copy.ts'
import { creditsStripWords } from '../credits/low-words.ts'
import { useAccountKey, useLowCredits } from '../credits/use-low-credits.ts'

const LOW = CREDITS_COPY.low
const COPY = LOW.strip

interface CreditsStripProps {
  /** Called when the strip closes while it has the focus. */
  onClosed?: () => void
}

/** Warns inside a chat that credits are running low. */
export function CreditsStrip({ onClosed }: CreditsStripProps) {
  const account = useAccountKey()
  return account && <Strip key={account} account={account} onClosed={onClosed} />
}

function Strip({ account, onClosed }: CreditsStripProps & { account: string }) {
  const { credits, level, asked, due, held, close } = useLowCredits(account)
  const strip = useRef<HTMLDivElement>(null)
  const navigate = useNavigate()
  if (level === 0 || credits.balance === null || !asked || held) return null
  const { title, line } = creditsStripWords(level, credits.balance, credits)

  function dismiss() {
    const hadFocus = strip.current?.contains(document.activeElement)
    close()
    if (hadFocus) onClosed?.()
  }

  return (
    <div
      ref={strip}
      data-testid="credits-strip"
      className="flex h-11 items-center gap-2 rounded-md bg-glass-1 pr-1.5 pl-3.5 text-13"
    >
      <output className="flex min-w-0 grow items-center gap-2">
        <StatusDot tone={level === 3 ? 'red' : 'amber'} />
        <b className="font-medium whitespace-nowrap">{title}</b>
        <span className="truncate text-ink-3 @max-[600px]/page:hidden">{due ? LOW.due : line}</span>
      </output>
      <Button
        size="sm"
        onClick={() => {
          dismiss()
          if (due) void navigate(ROUTES.settingsBilling)
          else useUiStore.getState().openBuyCredits('low_credits_chat')
        }}
      >
        {due ? LOW.card : COPY.topUp}
      </Button>
      <Button
        size="icon-sm"
        variant="ghost"
        title={COPY.close}
        aria-label={COPY.close}
        onClick={dismiss}
      >
        <Icon name="x" />
      </Button>
    </div>
  )
}
