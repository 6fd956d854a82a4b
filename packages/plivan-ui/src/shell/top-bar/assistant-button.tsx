import { useEffect, useEffectEvent, useState } from 'react'
import { seenAdapter } from '../../core/adapters/seen-adapter.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/button.tsx'
import { Icon } from '../../kit/icon.tsx'
import { Tooltip, TooltipContent, TooltipTrigger } from '../../kit/tooltip.tsx'
import { cn } from '../../lib/cn.ts'

const COPY = { title: 'Assistant', tip: 'Ask it about your ads' }

/** How long the assistant points itself out on the first visit. */
const FIRST_TIP_MS = 6000

/** Opens the assistant beside the page. */
export function AssistantButton() {
  const open = useUiStore((ui) => ui.assistantOpen)
  const isNew = useFirstVisit(open)
  const [hovered, setHovered] = useState(false)

  return (
    <Tooltip open={!open && (isNew || hovered)} onOpenChange={setHovered}>
      <TooltipTrigger asChild>
        <Button
          variant="ghost"
          size="icon"
          aria-label={COPY.title}
          aria-pressed={open}
          data-testid="assistant-button"
          onClick={() => useUiStore.getState().toggle('topbar_button')}
          className={cn(
            'shrink-0 aria-pressed:bg-blue-tint aria-pressed:text-blue-text',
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
        <b className="font-semibold">{COPY.title}</b> · {COPY.tip}
      </TooltipContent>
    </Tooltip>
  )
}

/** True for a moment, once for each account. Whoever finds the assistant needs no more telling. */
function useFirstVisit(found: boolean) {
  const adapter = useAdapter(seenAdapter)
  const { assistant: seen } = useAdapterSnapshot(adapter)
  const [isNew, setIsNew] = useState(false)
  const remember = useEffectEvent(() => void adapter.remember('assistant'))

  // Remembering turns the flag, which must not cut the moment short.
  if (seen === false && !found && !isNew) setIsNew(true)
  if (found && isNew) setIsNew(false)
  useEffect(() => {
    if (!isNew) return
    remember()
    const timer = setTimeout(() => setIsNew(false), FIRST_TIP_MS)
    return () => clearTimeout(timer)
  }, [isNew])
  return isNew
}
