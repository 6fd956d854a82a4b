import type { ReactNode } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { DialogTitle } from '../../../kit/layers/dialog.tsx'
import { Icon, type IconName } from '../../../kit/look/icon.tsx'
import { StepsStrip } from '../../../kit/progress/step-strip.tsx'
import { TileIcon } from '../../../kit/tiles/tile-icon.tsx'
import { missionsCopy } from '../missions-copy.ts'

const COPY = missionsCopy.frame

interface MissionHeadProps {
  name: string
  icon: IconName
  /** The names of the steps. */
  names: readonly string[]
  /** The number of completed steps. */
  done: number
  /** Goes back to a step, counted from 1. Undefined while the operator cannot go back. */
  onEnter: ((step: number) => void) | undefined
  onClose: () => void
}

/** The mission's name and its progress. */
export const MissionHead = ({ name, icon, names, done, onEnter, onClose }: MissionHeadProps) => (
  <div className="grid h-16 shrink-0 grid-cols-[1fr_auto_1fr] items-center gap-4 px-6 shadow-hairline-b">
    <div className="flex min-w-0 items-center gap-3">
      <TileIcon size={32}>
        <Icon name={icon} />
      </TileIcon>
      <DialogTitle className="truncate text-16">{name}</DialogTitle>
    </div>
    <StepsStrip
      aria-label={COPY.steps}
      current={done}
      className="flex-nowrap [&>li]:relative"
      steps={names.map((label, at) => ({
        label:
          onEnter && at < done ? (
            <StepButton onPress={() => onEnter(at + 1)}>{label}</StepButton>
          ) : (
            label
          ),
      }))}
    />
    <Button
      variant="ghost"
      size="icon"
      aria-label={COPY.close}
      onClick={onClose}
      className="-mr-2.5 justify-self-end"
    >
      <Icon name="x" />
    </Button>
  </div>
)

const StepButton = ({ onPress, children }: { onPress: () => void; children: ReactNode }) => (
  <button
    type="button"
    onClick={onPress}
    // Makes the step's circle part of the button.
    className="cursor-pointer rounded-4 before:absolute before:inset-0 hover:text-ink-1"
  >
    {children}
  </button>
)
