import { useEffect, useState } from 'react'
import { useCredits } from '../../account/entry/credits.ts'
import { resultOf } from '../../core/actions/action-result.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Segmented, SegmentedItem } from '../../kit/fields/segmented.tsx'
import { focusDialog } from '../../kit/layers/dialog.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import type { AutonomyFamily, AutonomyLevels } from '../engine/levels.ts'
import { readSlotsAnew } from '../execution/slots.ts'
import { DRAFT_VIDEOS } from '../marks/picks.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import type { Autonomy } from './autonomy.ts'

const COPY = SUGGESTIONS_COPY.levels

const ICONS = {
  creatives: 'video',
  budgets: 'wallet',
  flows: 'target',
  campaigns: 'megaphone',
  emails: 'mail',
} as const

const isShown = ({ id }: { id: AutonomyFamily }) =>
  (id !== 'emails' || FEATURE_LATER.sendNow) && (id !== 'flows' || FEATURE_LATER.retargeting)

interface AutonomyModalProps {
  autonomy: Pick<Autonomy, 'levels' | 'families' | 'levelOptions'>
  /** Receives only the levels changed here, because colleagues may have changed the others. */
  onSave: (changes: Partial<AutonomyLevels>) => Promise<void>
  onClose: () => void
}

/** Lets the operator choose how much the application may do without approval. */
export function AutonomyModal({ autonomy, onSave, onClose }: AutonomyModalProps) {
  const { families, levelOptions } = autonomy
  const { cost } = useCredits()
  const [changes, setChanges] = useState<Partial<AutonomyLevels>>({})
  const levels = { ...autonomy.levels, ...changes }
  const [saving, setSaving] = useState(false)

  // A colleague may have changed the levels since Home was opened.
  useEffect(() => void resultOf(readSlotsAnew('levels')), [])

  async function save() {
    setSaving(true)
    await onSave(changes)
    setSaving(false)
  }

  return (
    <TitledDialog
      open
      size="lg"
      title={COPY.title}
      sub={COPY.sub(DRAFT_VIDEOS, num(cost('video', DRAFT_VIDEOS)))}
      onClose={onClose}
      onOpenAutoFocus={focusDialog}
      data-testid="home-autonomy-modal"
    >
      <ul className="flex flex-col">
        {families.filter(isShown).map(({ id, name, sub, limit }) => (
          <li
            key={id}
            data-testid={`home-autonomy-${id}`}
            data-level={levels[id]}
            className="flex gap-3 py-4 not-first:shadow-hairline-t first:pt-0 last:pb-0 max-sm:flex-wrap"
          >
            <TileIcon>
              <Icon name={ICONS[id]} />
            </TileIcon>
            <div className="min-w-0 flex-1">
              <h3 className="text-14 font-semibold">{name}</h3>
              <p className="text-13 text-ink-3">{sub}</p>
              <div
                className={cn(
                  'grid transition-[grid-template-rows] duration-panel ease-fast',
                  levels[id] === 'act' ? 'grid-rows-[1fr]' : 'grid-rows-[0fr]',
                )}
              >
                <div className="overflow-hidden">
                  {levels[id] === 'act' && (
                    <p
                      data-testid={`home-autonomy-limit-${id}`}
                      className="flex items-center gap-2 pt-2 text-13 text-ink-2"
                    >
                      <Icon name="lock" size={14} />
                      {limit}
                    </p>
                  )}
                </div>
              </div>
            </div>
            <Segmented
              aria-label={name}
              value={levels[id]}
              disabled={saving}
              onValueChange={(value) => {
                const level = levelOptions.find((option) => option.id === value)
                if (level) setChanges({ ...changes, [id]: level.id })
              }}
            >
              {levelOptions.map((option) => (
                <SegmentedItem key={option.id} value={option.id} title={option.hint}>
                  {option.label}
                </SegmentedItem>
              ))}
            </Segmented>
          </li>
        ))}
      </ul>
      <footer className="mt-2 flex justify-between gap-3">
        <Button variant="ghost" className="-ml-4" onClick={onClose}>
          {COPY.cancel}
        </Button>
        <Button
          variant="primary"
          disabled={saving}
          aria-busy={saving}
          data-testid="home-autonomy-save"
          onClick={() => void save()}
        >
          <LoadingButton isLoading={saving} loadingText={COPY.save}>
            {COPY.save}
          </LoadingButton>
        </Button>
      </footer>
    </TitledDialog>
  )
}
