import type { Project } from '@plivan/contract/records/project.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { composeFiles } from '../../entry/compose-store.ts'
import { ProjectChip } from '../../projects/project-chip.tsx'
import { COMPOSER_COPY } from '../composer-copy.ts'
import { LinkButton } from './link-button.tsx'

interface ComposeToolsProps {
  disabled: boolean
  /** The one in which the chat will be filed, where that is settled. */
  project?: Project | undefined
  onChooseFiles: () => void
  /** A link has been added. */
  onAdded: () => void
}

/** What can be added to a new chat besides words. */
export const ComposeTools = ({ disabled, project, onChooseFiles, onAdded }: ComposeToolsProps) => (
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
    <ProjectChip disabled={disabled} locked={project} />
  </>
)
