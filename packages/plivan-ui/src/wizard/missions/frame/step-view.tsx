import { type ReactNode, useState } from 'react'
import { cn } from '../../../lib/cn.ts'
import type { MissionPlace } from './mission-step.ts'

interface StepViewProps extends MissionPlace {
  children: ReactNode
}

/** Slides a form in from the right, or from the left when the operator goes back. */
export function StepView({ step, phase, children }: StepViewProps) {
  const [way, setWay] = useState({ step, isBack: false })
  if (way.step !== step) setWay({ step, isBack: step < way.step })
  return (
    <div
      key={`${step} ${phase}`}
      className={cn(
        'flex min-w-0 flex-1 flex-col overflow-x-clip',
        phase === 'form' ? 'animate-slide' : 'animate-fade-in',
        way.isBack && '[--slide-from:-24px]',
      )}
    >
      {children}
    </div>
  )
}
