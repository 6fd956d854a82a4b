import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { Button } from '../../kit/button.tsx'
import { EmptyState } from '../../kit/empty-state.tsx'
import { Icon } from '../../kit/icon.tsx'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const COPY = PLIVAN_COPY.first

interface FirstPageProps {
  /** The account can keep no products. */
  unsupported: boolean
  onAdd: () => void
}

/** Without a product there is nothing to plan. */
export const FirstPage = ({ unsupported, onAdd }: FirstPageProps) => (
  <EmptyState
    className="flex-1 justify-center inset-shadow-none"
    icon={<Icon name="package" />}
    title={unsupported ? COPY.unsupported : COPY.title}
    description={unsupported ? COPY.unsupportedText : COPY.text}
    action={
      <span data-tour-anchor={TOUR_ANCHORS.plivanFirstCta}>
        {unsupported ? (
          <Button asChild variant="primary">
            <Link to={ROUTES.tasksNew}>{COPY.chat}</Link>
          </Button>
        ) : (
          <Button variant="primary" onClick={onAdd}>
            <Icon name="plus" />
            {COPY.add}
          </Button>
        )}
      </span>
    }
  />
)
