import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { type Quoted, quoteTarget, QuotedVariant } from './attachments/quoted-variant.tsx'
import { COMPOSER_COPY } from './composer-copy.ts'

const COPY = COMPOSER_COPY.edit

interface EditStripProps {
  quoted: Quoted
  disabled?: boolean
  onCancel: () => void
}

/** Names the result that the message below asks to change. */
export const EditStrip = ({ quoted, disabled, onCancel }: EditStripProps) => (
  <div
    role="group"
    aria-label={COPY.strip(quoteTarget(quoted))}
    className="flex items-center gap-3 rounded-10 bg-glass-1 py-2 pr-2 pl-3"
  >
    <QuotedVariant quoted={quoted} />
    <span className="ml-auto shrink-0 text-12 text-ink-3 @max-[480px]/page:hidden">
      {COPY.hint}
    </span>
    <Button
      type="button"
      variant="ghost"
      size="icon-xs"
      aria-label={COPY.cancel}
      title={COPY.cancel}
      disabled={disabled}
      onClick={onCancel}
    >
      <Icon name="x" />
    </Button>
  </div>
)
