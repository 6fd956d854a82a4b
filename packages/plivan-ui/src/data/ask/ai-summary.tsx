import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { AiMark } from '../../kit/look/ai-mark.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { DATA_COPY } from '../data-copy.ts'
import { BoldRichText } from './bold-text.tsx'
import type { AdsSummary } from './summary.ts'

interface AiSummaryProps {
  summary: AdsSummary
  onClose: () => void
}

const OPEN_CAMPAIGNS = { label: DATA_COPY.summary.open, route: ROUTES.campaigns }

/** The service's summary of the range, with a link to the page where the operator can act on it. */
export const AiSummary = ({
  summary: { title, text, action = OPEN_CAMPAIGNS },
  onClose,
}: AiSummaryProps) => (
  <Card variant="ai" padded className="animate-page-in gap-2">
    <div className="flex items-center gap-2.5">
      <AiMark />
      <h2 className="min-w-0 flex-1 text-14 font-semibold">{title}</h2>
      <Button
        size="icon-sm"
        variant="ghost"
        title={DATA_COPY.ask.close}
        aria-label={DATA_COPY.ask.close}
        onClick={onClose}
        className="-my-1 -mr-2 print:hidden"
      >
        <Icon name="x" />
      </Button>
    </div>
    <div className="flex flex-wrap items-end justify-between gap-x-8 gap-y-3">
      <p className="max-w-[90ch] min-w-0 flex-1 basis-100 text-14 text-ink-2">
        <BoldRichText text={text} />
      </p>
      <Button asChild size="sm" className="print:hidden">
        <Link to={action.route}>{action.label}</Link>
      </Button>
    </div>
  </Card>
)
