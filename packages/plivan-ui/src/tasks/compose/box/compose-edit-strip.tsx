import { useComposeStore } from '../../entry/compose-store.ts'
import { EditStrip } from '../edit-strip.tsx'

interface ComposeEditStripProps {
  disabled: boolean
  onCancelled: () => void
}

/** Names the Library item that the new chat changes. */
export function ComposeEditStrip({ disabled, onCancelled }: ComposeEditStripProps) {
  const { edit, stopEditing } = useComposeStore()
  if (!edit) return null
  const { assetId, name, version, pictureUrl, media } = edit
  return (
    <EditStrip
      quoted={{
        variantId: assetId,
        name,
        version,
        picture: pictureUrl,
        portrait: media === 'video',
      }}
      disabled={disabled}
      onCancel={() => {
        stopEditing()
        onCancelled()
      }}
    />
  )
}
