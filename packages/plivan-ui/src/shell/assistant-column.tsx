import { useUiStore } from '../frame/ui-store.ts'
import { cn } from '../lib/cn.ts'
import { useLoaded } from './use-loaded.tsx'

const loadDock = async () => (await import('./later/later-assistant.tsx')).LaterAssistant

/** The assistant's place beside the page. In a small window it leaves the page half of the room. */
export function AssistantColumn() {
  const wide = useUiStore((ui) => ui.assistantWide)
  const dock = useLoaded(true, loadDock)
  return (
    <aside
      className={cn(
        'mr-2 mb-2 max-w-[50vw] overflow-hidden rounded-14 bg-bg-2 shadow-edge',
        wide ? 'w-assistant-wide' : 'w-assistant',
      )}
    >
      {dock}
    </aside>
  )
}
