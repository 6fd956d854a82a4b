import { useCostPerOrder } from '../../../campaigns/entry/cost-per-order.ts'
import { missionsCopy } from '../missions-copy.ts'
import { CreativePicker } from './creative-picker.tsx'
import { creativeLine, type MissionCreatives } from './mission-creatives.ts'
import { StepForm } from './step-form.tsx'

const COPY = missionsCopy.ads

interface CreativeStepProps {
  title: string
  creatives: MissionCreatives
  chosenId: string | undefined
  onChoose: (id: string) => void
}

/** The first question of a mission that works with a finished creative. */
export function CreativeStep({ title, creatives, chosenId, onChoose }: CreativeStepProps) {
  const { ofRender, currency } = useCostPerOrder()
  return (
    <StepForm title={title} sub={COPY.whichSub}>
      <CreativePicker
        creatives={creatives}
        selected={chosenId}
        line={(one) => creativeLine(one, ofRender(one.id), currency)}
        onPick={({ id }) => onChoose(id)}
        emptyTitle={COPY.emptyTitle}
        emptySub={COPY.emptySub}
      />
    </StepForm>
  )
}
