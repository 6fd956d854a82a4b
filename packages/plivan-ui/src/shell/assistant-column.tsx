import { useUiStore } from '../frame/ui-store.ts'
import { ASSISTANT_ID } from '../frame/ui/assistant-ui.ts'
import { cn } from '../lib/cn.ts'
import { useLazyPart } from './use-lazy-part.tsx'

const loadDock = async () => (await import('../assistant/dock/assistant-dock.tsx')).AssistantDock

/** Shows the assistant next to the page. It takes up at most half of the window. */
export function AssistantColumn() {
  const wide = useUiStore((ui) => ui.assistantWide)
  const dock = useLazyPart(true, loadDock)
  return (
    <aside
      id={ASSISTANT_ID}
      className={cn(
        'mr-2 mb-2 animate-slide overflow-hidden rounded-14 bg-bg-2 shadow-edge',
        wide ? 'w-assistant-wide' : 'w-assistant',
      )}
    >
      {dock}
    </aside>
  )
}
