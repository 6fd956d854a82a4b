import type {
  LibraryTextCaptionLine,
  LibraryTextCaptions,
} from '@plivan/contract/records/library-text.ts'
import { useEffect, useRef } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { DESIGN_CAPTION_LINE_MAX } from '../../overlays/entry/design-limits.ts'
import { WORDS_ATTRIBUTE } from '../edit-words.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import type { Selection } from '../state/selection.ts'
import { ColourPicker } from './colour-picker.tsx'
import { PanelHead, PanelNote, Section } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.captions

interface CapsSectionProps {
  caps: LibraryTextCaptions
  /** The selected line; null for all captions. */
  lineId: string | null
  /** Consecutive changes with the same `merge` key are undone together. */
  onCaptions: (caps: LibraryTextCaptions, merge?: string) => void
  onSelect: (selection: Selection | null) => void
  onRemove: () => void
  onDone: () => void
}

/** The text and colours of the captions, and a button that removes them. */
export function CapsSection({
  caps,
  lineId,
  onCaptions,
  onSelect,
  onRemove,
  onDone,
}: CapsSectionProps) {
  const colour = (role: 'k1' | 'k2') => (
    <Section title={TEXT_EDITOR_COPY.colours.title} note={COPY.colours[role]}>
      <ColourPicker
        part={COPY.colours[role]}
        value={caps[role]}
        onChange={(hex, live) =>
          onCaptions({ ...caps, [role]: hex }, live ? `caps:${role}` : undefined)
        }
        onDone={onDone}
      />
    </Section>
  )
  return (
    <>
      <PanelHead title={TEXT_EDITOR_COPY.timeline.captions}>{COPY.styles[caps.style]}</PanelHead>
      <Section title={COPY.lines}>
        {caps.lines.map((line) => (
          <LineField
            key={line.id}
            line={line}
            chosen={line.id === lineId}
            onFocus={() => onSelect({ kind: 'line', id: line.id })}
            onText={(text) =>
              onCaptions(
                {
                  ...caps,
                  lines: caps.lines.map((other) => (other === line ? { ...line, text } : other)),
                },
                `line:${line.id}`,
              )
            }
            onDone={onDone}
          />
        ))}
      </Section>
      {colour('k1')}
      {colour('k2')}
      <PressGuard meaning={lineId === null ? 'all' : 'line'}>
        <Button size="sm" variant="danger" block onClick={onRemove} className="shrink-0">
          <Icon name="trash" />
          {lineId === null ? COPY.removeAll : COPY.removeLine}
        </Button>
      </PressGuard>
    </>
  )
}

interface LineFieldProps {
  line: LibraryTextCaptionLine
  chosen: boolean
  onFocus: () => void
  onText: (text: string) => void
  onDone: () => void
}

function LineField({ line, chosen, onFocus, onText, onDone }: LineFieldProps) {
  const field = useRef<HTMLInputElement>(null)
  useEffect(() => {
    if (chosen) field.current?.scrollIntoView({ block: 'nearest' })
  }, [chosen])
  const { text, start } = line
  const count = Array.from(text).length
  return (
    <>
      <div className="flex items-center gap-2">
        <span className="w-8 shrink-0 text-right text-12 text-ink-3 tabular-nums">
          {TEXT_EDITOR_COPY.seconds(start)}
        </span>
        <Input
          ref={field}
          fieldSize="sm"
          aria-label={COPY.lineAt(start)}
          placeholder={TEXT_EDITOR_COPY.timeline.emptyLine}
          data-chosen={chosen || undefined}
          {...(chosen && { [WORDS_ATTRIBUTE]: true })}
          value={text}
          // `maxLength` counts UTF-16 units, of which an emoji has two.
          maxLength={DESIGN_CAPTION_LINE_MAX + text.length - count}
          onFocus={onFocus}
          onChange={({ target }) => {
            if (Array.from(target.value).length <= DESIGN_CAPTION_LINE_MAX) onText(target.value)
          }}
          onBlur={onDone}
          className="data-chosen:inset-shadow-ring-select"
        />
      </div>
      <PanelNote>{count >= DESIGN_CAPTION_LINE_MAX && COPY.lineFull}</PanelNote>
    </>
  )
}
