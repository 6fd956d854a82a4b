import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'

/** Holds the assistant's place. */
export const LaterAssistant = () => (
  <div className="flex h-full flex-col items-center justify-center gap-3 p-top text-center">
    <Icon name="bot" size={28} className="text-ink-3" />
    <p className="text-14 text-balance text-ink-3">The assistant is not ready yet.</p>
    <Button size="sm" onClick={() => useUiStore.getState().close()}>
      Close
    </Button>
  </div>
)
