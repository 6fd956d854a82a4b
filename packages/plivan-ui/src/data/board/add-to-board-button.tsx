import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { DATA_COPY } from '../data-copy.ts'

const COPY = DATA_COPY.board

interface AddToBoardButtonProps {
  /** The section that the button adds to the board. */
  section: string
  onAdd: () => void
  className?: string
}

export const AddToBoardButton = ({ section, onAdd, className }: AddToBoardButtonProps) => (
  <Button
    size="sm"
    variant="ghost"
    data-section={section}
    title={COPY.addHint}
    onClick={onAdd}
    className={className}
  >
    <Icon name="plus" />
    {COPY.add}
  </Button>
)
