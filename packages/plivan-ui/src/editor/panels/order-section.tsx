import { Button, type ButtonProps } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { DESIGN_LAYERS_MAX } from '../../overlays/entry/design-limits.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { PanelNote, Section } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.order

interface OrderSectionProps {
  atFront: boolean
  atBack: boolean
  /** True if a copy was refused because the video has the maximum number of overlays. */
  full: boolean
  onForward: () => void
  onBack: () => void
  onDuplicate: () => void
  onRemove: () => void
}

export const OrderSection = ({
  atFront,
  atBack,
  full,
  onForward,
  onBack,
  onDuplicate,
  onRemove,
}: OrderSectionProps) => (
  <Section title={COPY.title}>
    <div className="grid grid-cols-2 gap-2">
      <OrderButton aria-disabled={atFront} onClick={() => !atFront && onForward()}>
        {COPY.forward}
      </OrderButton>
      <OrderButton aria-disabled={atBack} onClick={() => !atBack && onBack()}>
        {COPY.back}
      </OrderButton>
      <OrderButton onClick={onDuplicate}>
        <Icon name="copy" />
        {COPY.duplicate}
      </OrderButton>
      <OrderButton variant="danger" onClick={onRemove}>
        <Icon name="trash" />
        {COPY.delete}
      </OrderButton>
    </div>
    <PanelNote>{full && COPY.full(DESIGN_LAYERS_MAX)}</PanelNote>
  </Section>
)

const OrderButton = (props: ButtonProps) => <Button size="sm" className="px-2" {...props} />
