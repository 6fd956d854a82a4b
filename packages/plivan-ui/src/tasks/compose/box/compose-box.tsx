import type { Project } from '@plivan/contract/records/project.ts'
import { useRef } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { Chip } from '../../../kit/fields/chip.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { composeFiles, useComposeStore } from '../../entry/compose-store.ts'
import { stopRecreating, fillRequest } from '../../entry/recreate-template.ts'
import { ProjectChip } from '../../projects/project-chip.tsx'
import { PROJECTS_COPY } from '../../projects/projects-copy.ts'
import { COMPOSER_COPY } from '../composer-copy.ts'
import { FileInput } from '../file-input.tsx'
import { MessageField } from '../message-field.tsx'
import { SendButton } from '../send-button.tsx'
import { attachFiles } from './attach-files.ts'
import { AttachmentTiles } from './attachment-tiles.tsx'
import { COMPOSE_COPY as COPY } from './compose-copy.ts'
import { ComposeEditStrip } from './compose-edit-strip.tsx'
import { ComposeIdeas } from './compose-ideas.tsx'
import { LinkButton } from './link-button.tsx'
import { PricePromise } from './price-promise.tsx'
import { ProductPlace } from './product-place.tsx'
import { type MessageBoxProps, useMessageBox } from './use-message-box.ts'

/** The message box for a new chat. */
export function ComposeBox(props: MessageBoxProps) {
  const { project } = props
  const field = useRef<HTMLTextAreaElement>(null)
  const chooser = useRef<HTMLInputElement>(null)
  const box = useMessageBox(props, field)
  const { compose, attachments, send, sending, isFilling, isReady, over, focusField, onKeyDown } =
    box
  const chooseFiles = () => chooser.current?.click()

  return (
    <div className="flex flex-col gap-4">
      <div
        data-slot="compose-box"
        data-over={over ?? undefined}
        className={cn(
          'group flex flex-col gap-3 rounded-xl bg-bg-4 p-4 shadow-pop transition-shadow duration-micro [--surface:var(--color-bg-4)]',
          'has-[textarea:focus]:ring-4 has-[textarea:focus]:inset-shadow-field-focus has-[textarea:focus]:ring-blue-tint',
          'data-[over=area]:ring-4 data-[over=area]:inset-shadow-field-focus data-[over=area]:ring-blue-tint',
        )}
      >
        <ComposeEditStrip disabled={sending} onCancelled={focusField} />
        <TemplateChip disabled={sending} onRemoved={focusField} />
        <AttachmentTiles
          attachments={attachments}
          disabled={sending}
          fieldRef={field}
          productPlace={
            <ProductPlace
              disabled={sending}
              onPhoto={chooseFiles}
              onProduct={(product) => {
                attachments.addProduct(product)
                focusField()
              }}
            />
          }
        />
        <MessageField
          ref={field}
          value={compose.words}
          aria-label={COPY.label}
          placeholder={project ? PROJECTS_COPY.page.placeholder : COPY.placeholder}
          onWords={compose.write}
          onFiles={attachFiles}
          onKeyDown={onKeyDown}
          className="max-h-48 min-h-18 w-full px-1 text-16"
        />
        <div className="flex items-center gap-1">
          <ComposeTools
            disabled={sending}
            project={project}
            onChooseFiles={chooseFiles}
            onAdded={focusField}
          />
          <PricePromise />
          <SendButton
            label={COPY.send}
            ready={isReady}
            sending={sending || isFilling}
            onClick={() => void send()}
          />
        </div>
        <FileInput ref={chooser} onFiles={attachFiles} />
      </div>
      {!project && (
        <ComposeIdeas
          disabled={sending}
          onPick={(text) => {
            fillRequest(text)
            focusField()
          }}
        />
      )}
    </div>
  )
}

interface ComposeToolsProps {
  disabled: boolean
  /** The project in which the chat will be filed, if already known. */
  project?: Project | undefined
  onChooseFiles: () => void
  /** Called when a link was added or a project chosen. */
  onAdded: () => void
}

/** The buttons that add something other than text to a new chat. */
const ComposeTools = ({ disabled, project, onChooseFiles, onAdded }: ComposeToolsProps) => (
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
    <ProjectChip disabled={disabled} locked={project} onChosen={onAdded} />
  </>
)

interface TemplateChipProps {
  disabled: boolean
  onRemoved: () => void
}

/** Names the ad that the new chat remakes. */
function TemplateChip({ disabled, onRemoved }: TemplateChipProps) {
  const { template } = useComposeStore()
  if (!template) return null
  return (
    <Chip
      icon={<Icon name="refresh" />}
      disabled={disabled}
      removeLabel={COPY.template.remove}
      onRemove={() => {
        stopRecreating()
        onRemoved()
      }}
      className="self-start"
    >
      {COPY.template.chip(template.name)}
    </Chip>
  )
}
