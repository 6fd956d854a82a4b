import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { SUPPORT_DOOR } from './open-conversation.ts'
import { SUPPORT_COPY as COPY } from './support-copy.ts'

interface PanelHeadProps {
  title: string
  sub?: string
  /** Shows a button that leads back to the start of the help. */
  leadsBack?: boolean
}

export const PanelHead = ({ title, sub, leadsBack = false }: PanelHeadProps) => (
  <div
    className={cn(
      'flex h-14 shrink-0 items-center gap-2 pr-3 shadow-hairline-b',
      leadsBack ? 'pl-2.5' : 'pl-4',
    )}
  >
    {leadsBack && (
      <Button
        variant="ghost"
        size="icon-sm"
        aria-label={COPY.back}
        onClick={() => useUiStore.getState().openSupport(SUPPORT_DOOR)}
      >
        <Icon name="arrow-left" />
      </Button>
    )}
    <div className="min-w-0 flex-1">
      <h2 title={sub && title} className="truncate text-14 font-semibold">
        {title}
      </h2>
      {sub && <p className="truncate text-12 text-ink-3">{sub}</p>}
    </div>
    <Button
      variant="ghost"
      size="icon-sm"
      aria-label={COPY.close}
      onClick={() => useUiStore.getState().closeSupport()}
    >
      <Icon name="x" />
    </Button>
  </div>
)
