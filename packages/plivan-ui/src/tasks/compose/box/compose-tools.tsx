import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { composeFiles } from '../../entry/compose-store.ts'
import { COMPOSER_COPY } from '../composer-copy.ts'
import { ProjectChip } from '../projects/project-chip.tsx'
import { LinkButton } from './link-button.tsx'

interface ComposeToolsProps {
  disabled: boolean
  onChooseFiles: () => void
  /** A link has been added. */
  onAdded: () => void
}

/** What can be added to a new chat besides words. */
export const ComposeTools = ({ disabled, onChooseFiles, onAdded }: ComposeToolsProps) => (
  <>
    <Button type="button" variant="ghost" size="sm" disabled={disabled} onClick={onChooseFiles}>
      <Icon name="plus" />
      {COMPOSER_COPY.addFiles}
    </Button>
    <LinkButton
      disabled={disabled}
      onLink={(url) => {
        void composeFiles.attachReference(url)
        onAdded()
      }}
    />
    <ProjectChip disabled={disabled} />
  </>
)
