import { Button } from '../../kit/button.tsx'
import { Icon } from '../../kit/icon.tsx'

const TITLE = 'Help is not ready yet'

/** Holds the place of the help button. */
export const LaterHelp = () => (
  <Button
    variant="ghost"
    size="icon"
    aria-disabled
    title={TITLE}
    aria-label={TITLE}
    className="aria-disabled:pointer-events-auto"
  >
    <Icon name="help" size={18} className="size-[18px]!" />
  </Button>
)
