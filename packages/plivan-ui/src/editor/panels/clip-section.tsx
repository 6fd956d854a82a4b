import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { isMac } from '../../lib/shortcuts.ts'
import { removedClip } from '../document/clip-edits.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { PanelHead, PanelNote, Section } from './section.tsx'
import { TrimFields } from './trim-fields.tsx'

const COPY = TEXT_EDITOR_COPY.part

interface ClipSectionProps {
  doc: EditorDocument
  id: string
  sourceDuration: number
  onClip: (doc: EditorDocument, merge?: string) => void
  onSplit: () => void
  onDone: () => void
}

/** The panel for a kept part of the video. */
export function ClipSection({
  doc,
  id,
  sourceDuration,
  onClip,
  onSplit,
  onDone,
}: ClipSectionProps) {
  const index = doc.clips.findIndex((clip) => clip.id === id)
  const clip = doc.clips[index]
  if (!clip) return null
  const count = doc.clips.length
  return (
    <>
      <PanelHead title={count > 1 ? COPY.title(index + 1, count) : COPY.whole}>
        {COPY.length(clip.out - clip.in)}
      </PanelHead>
      <Section title={COPY.trim}>
        <TrimFields
          key={id}
          doc={doc}
          clip={clip}
          sourceDuration={sourceDuration}
          onClip={onClip}
          onDone={onDone}
        />
      </Section>
      <div className="flex flex-col gap-2">
        <Button size="sm" block onClick={onSplit}>
          <Icon name="split" />
          {COPY.splitAt}
        </Button>
        {count > 1 && (
          <Button size="sm" block variant="danger" onClick={() => onClip(removedClip(doc, id))}>
            <Icon name="trash" />
            {COPY.delete}
          </Button>
        )}
        {count > 1 && <PanelNote>{COPY.move(isMac() ? '⌥' : 'Alt+')}</PanelNote>}
      </div>
    </>
  )
}
