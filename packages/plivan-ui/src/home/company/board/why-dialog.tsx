import { Button } from '../../../kit/buttons/button.tsx'
import { focusDialog } from '../../../kit/layers/dialog.tsx'
import { TitledDialog } from '../../../kit/layers/titled-dialog.tsx'
import { Icon, type IconName } from '../../../kit/look/icon.tsx'
import { TileIcon } from '../../../kit/tiles/tile-icon.tsx'
import type { Autonomy } from '../../../suggestions/entry/autonomy.ts'
import { COMPANY_COPY } from '../company-copy.ts'

const COPY = COMPANY_COPY.why

/** Splits the paragraph of rules into one line for each condition. */
const conditionsIn = (rules: string) =>
  rules.split(/(?<=\.) |[;:] |, (?=never )/).map((condition) => {
    const words = condition.replace(/\.$/, '')
    return `${words.charAt(0).toUpperCase()}${words.slice(1)}.`
  })

interface WhyModalProps {
  rules: Autonomy['rules']
  onClose: () => void
}

/** Shows the rules by which the picks are chosen, with their amounts. */
export const WhyModal = ({ rules, onClose }: WhyModalProps) => (
  <TitledDialog
    open
    size="lg"
    title={COPY.title}
    sub={COPY.line}
    onClose={onClose}
    onOpenAutoFocus={focusDialog}
  >
    <div className="grid grid-cols-2 gap-x-8 gap-y-5 max-sm:grid-cols-1">
      <Reason icon="chart" title={COPY.working} lines={conditionsIn(rules.working)} />
      <Reason icon="pause" title={COPY.broken} lines={conditionsIn(rules.broken)} />
      <Reason icon="video" title={COPY.products} lines={[COPY.productsLine]} />
      <Reason icon="tasks" title={COPY.own} lines={[COPY.ownLine]} />
    </div>
    <footer className="flex items-center justify-between gap-3">
      <span className="text-13 text-ink-3">{COPY.foot}</span>
      <Button variant="primary" onClick={onClose}>
        {COPY.gotIt}
      </Button>
    </footer>
  </TitledDialog>
)

interface ReasonProps {
  icon: IconName
  title: string
  lines: readonly string[]
}

const Reason = ({ icon, title, lines }: ReasonProps) => (
  <div className="flex min-w-0 gap-3">
    <TileIcon>
      <Icon name={icon} />
    </TileIcon>
    <div className="min-w-0">
      <h3 className="text-14 font-semibold">{title}</h3>
      <ul className="mt-1 flex flex-col gap-1.5 text-13 text-ink-2">
        {lines.map((line) => (
          <li key={line}>{line}</li>
        ))}
      </ul>
    </div>
  </div>
)
