import { followPage } from '../../src/core/transport/browser-pages.ts'
import { BrowserWait } from '../../src/kit/layers/browser-wait.tsx'
import { IndeterminateProgressBar } from '../../src/kit/progress/progress-indeterminate.tsx'
import { TaskGlyph } from '../../src/kit/progress/progress-task-glyph.tsx'
import { Progress } from '../../src/kit/progress/progress.tsx'
import { Skeleton } from '../../src/kit/progress/skeleton.tsx'
import {
  LoadingPlaceholder,
  LoadingSpinner,
  Spinner,
  SpinnerChip,
} from '../../src/kit/progress/spinner.tsx'
import { StepsStrip } from '../../src/kit/progress/step-strip.tsx'
import { Row, Specimen, State } from '../specimen.tsx'

const PAGE = 'https://pay.example/1'
const UNOPENED_PAGE = 'https://pay.example/2'
void followPage(UNOPENED_PAGE, Promise.reject(new Error('No browser'))).catch(() => {})

const GLYPHS = ['done', 'need', 'failed', 'paused', 'run', 'todo'] as const

export const ProgressGroup = () => (
  <>
    <Specimen title="Waiting" uses="Spinner, SpinnerChip, LoadingSpinner" span={4}>
      <Row>
        <Spinner size="sm" />
        <Spinner />
        <Spinner size="lg" />
        <SpinnerChip>Reading shop</SpinnerChip>
        <SpinnerChip tone="quiet">Saving</SpinnerChip>
      </Row>
      <LoadingSpinner label="Loading the ads" />
      <LoadingPlaceholder height="h-20" />
      <div className="flex items-center gap-3">
        <Skeleton className="size-10 rounded-10" />
        <div className="flex flex-1 flex-col gap-2">
          <Skeleton className="h-2.5 w-1/2 rounded-pill" />
          <Skeleton className="h-2.5 rounded-pill" />
        </div>
      </div>
    </Specimen>
    <Specimen title="How far" uses="Progress, IndeterminateProgressBar" span={4}>
      <Progress value={64} label="Videos" />
      <Progress value={82} tone="amber" size="lg" label="Credits used" />
      <Progress value={96} tone="red" label="Storage" />
      <IndeterminateProgressBar />
      <IndeterminateProgressBar tone="amber" />
      <Row className="gap-4">
        {GLYPHS.map((kind) => (
          <State key={kind} name={kind}>
            <Row>
              <TaskGlyph kind={kind} fraction={0.6} />
              <TaskGlyph kind={kind} fraction={0.6} quiet />
            </Row>
          </State>
        ))}
      </Row>
    </Specimen>
    <Specimen title="Steps of a plan" uses='StepsStrip variant="plan"' span={4}>
      <StepsStrip
        variant="plan"
        current={2}
        steps={[
          { label: 'Read the shop' },
          { label: 'Write three openings' },
          { label: 'Pick one', hint: 'Waits for your answer', state: 'waiting' },
          { label: 'Draw the frames' },
        ]}
      />
      <StepsStrip
        variant="plan"
        current={0}
        steps={[{ label: 'Draw the frames', hint: 'About two minutes' }]}
      />
    </Specimen>
    <Specimen title="Steps of a wizard" uses="StepsStrip" span={5}>
      <StepsStrip
        current={1}
        steps={[{ label: 'Product' }, { label: 'Idea' }, { label: 'Check' }]}
      />
    </Specimen>
    <Specimen title="Steps of a flow" uses='StepsStrip variant="flow"' span={7}>
      <StepsStrip
        variant="flow"
        current={1}
        steps={[
          { label: 'Cart left', hint: 'After an hour' },
          { label: 'First mail', hint: '12 people are here' },
          { label: 'Last mail', hint: 'A day later' },
        ]}
      />
    </Specimen>
    <Specimen title="Waiting for the browser" uses="BrowserWait, toastBrowserWait" span={12}>
      <BrowserWait
        url={PAGE}
        title="Pay for Creator in your browser"
        note="This window goes on by itself."
        onCancel={() => {}}
      />
      <BrowserWait url={UNOPENED_PAGE} title="Pay for Creator in your browser" />
    </Specimen>
  </>
)
