import { Chip } from '../../../kit/fields/chip.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { useComposeStore } from '../../entry/compose-store.ts'
import { stopRecreating } from '../../entry/recreate-template.ts'
import { COMPOSE_COPY } from './compose-copy.ts'

const COPY = COMPOSE_COPY.template

interface TemplateChipProps {
  disabled: boolean
  onRemoved: () => void
}

/** Names the ad that the new chat makes again. */
export function TemplateChip({ disabled, onRemoved }: TemplateChipProps) {
  const { template } = useComposeStore()
  if (!template) return null
  return (
    <Chip
      icon={<Icon name="refresh" />}
      disabled={disabled}
      removeLabel={COPY.remove}
      onRemove={() => {
        stopRecreating()
        onRemoved()
      }}
      className="self-start"
    >
      {COPY.chip(template.name)}
    </Chip>
  )
}
