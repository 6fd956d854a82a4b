import { useEffect, useEffectEvent, useState } from 'react'
import { loadSavedConversations } from '../../assistant/conversation/saved-conversations.ts'
import '../../core/adapters/seen-adapter.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Tooltip, TooltipContent, TooltipTrigger } from '../../kit/layers/tooltip.tsx'
import { useWindowOpen } from '../../kit/layers/window-open.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'

const COPY = { title: 'Assistant', tip: 'Ask it about your ads' }

/** How long the button pulses and shows its tip on the first visit. */
const FIRST_TIP_MS = 6000

const TIP = (
  <>
    <b className="font-semibold">{COPY.title}</b> · {COPY.tip}
  </>
)

/** Opens the assistant next to the page. */
export function AssistantButton() {
  const open = useUiStore((ui) => ui.assistantOpen)
  const isNew = useFirstVisit(open)
  const [hovered, setHovered] = useState(false)
  useEffect(() => void loadSavedConversations(), [])

  return (
    <div className="relative flex shrink-0">
      <Tooltip open={!open && !isNew && hovered} onOpenChange={setHovered}>
        <TooltipTrigger asChild>
          <Button
            variant="ghost"
            size="icon"
            aria-label={COPY.title}
            aria-pressed={open}
            data-testid="assistant-button"
            onClick={() => useUiStore.getState().toggle('topbar_button')}
            className={cn(
              'aria-pressed:bg-blue-tint aria-pressed:text-blue-text',
              isNew && 'text-blue-text motion-safe:animate-live',
            )}
          >
            <Icon name="bot" size={18} className="size-[18px]!" />
          </Button>
        </TooltipTrigger>
        <TooltipContent
          side="bottom"
          align="end"
          data-testid="assistant-tip"
          className="max-sm:hidden"
        >
          {TIP}
        </TooltipContent>
      </Tooltip>
      {isNew && (
        // Not a tooltip, because a tooltip would intercept the Escape key meant for another open
        // layer.
        <output
          data-testid="assistant-tip"
          className="pointer-events-none absolute top-full right-0 z-50 mt-1.5 w-max animate-fade-in rounded-10 bg-bg-6 px-3 py-[7px] text-13 text-ink-1 shadow-pop max-sm:hidden"
        >
          {TIP}
        </output>
      )}
    </div>
  )
}

/** True for a few seconds on an account's first visit, or until the assistant is opened. */
function useFirstVisit(found: boolean) {
  const adapter = useAdapter('seen')
  const { assistant: seen } = useAdapterSnapshot(adapter)
  // Accounts without a plan first see a dialog, others the work in progress. The tip waits until
  // nothing covers it.
  const isUnderPanel = useUiStore((ui) => ui.generatingOpen)
  const covered = useWindowOpen() || isUnderPanel
  const [isNew, setIsNew] = useState(false)
  const remember = useEffectEvent(() => void adapter.remember('assistant'))

  // Stored as state, because `remember` below sets `seen` immediately and the tip must stay
  // visible.
  if (seen === false && !found && !isNew) setIsNew(true)
  if (found && isNew) setIsNew(false)
  useEffect(() => {
    if (found && seen === false) remember()
  }, [found, seen])
  useEffect(() => {
    if (!isNew || covered) return
    remember()
    const timer = setTimeout(() => setIsNew(false), FIRST_TIP_MS)
    return () => clearTimeout(timer)
  }, [isNew, covered])
  return isNew && !covered
}
