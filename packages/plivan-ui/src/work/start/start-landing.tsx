import { useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { useShownPath } from '../../frame/shown-path.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { PANEL_PARTS } from '../../frame/ui/generating-ui.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useWindowOpenCheck } from '../../kit/layers/window-open.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { GENERATING_COPY } from '../jobs/generating-copy.ts'

/**
 * Announces work that has started and opens the Library, unless the operator has left the page or
 * opened a dialog. Call the returned function before the request, and the function that it returns
 * once the work has started.
 */
export function useStartLanding() {
  const navigate = useNavigate()
  const shown = useShownPath()
  const isCovered = useWindowOpenCheck()

  return () => {
    const from = shown.current
    return ({ stay = false } = {}) => {
      toast(GENERATING_COPY.started, { icon: <Icon name="sparkle" /> })
      useUiStore.getState().openGenerating(PANEL_PARTS.newest)
      const isStillThere = from !== null && from === shown.current && !isCovered()
      // The filter of the last visit could hide what has just been ordered.
      if (!stay && isStillThere && from !== ROUTES.library) void navigate(ROUTES.libraryWhole)
    }
  }
}

export type StartLanding = ReturnType<typeof useStartLanding>
