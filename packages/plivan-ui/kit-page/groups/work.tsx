import { useState } from 'react'
import { Tick } from '../../src/kit/buttons/tick.tsx'
import { NoteComposer } from '../../src/kit/fields/note-composer.tsx'
import { DisclosureLine } from '../../src/kit/layout/disclosure.tsx'
import { SplitRow, SplitView } from '../../src/kit/layout/split-view.tsx'
import { Milestone, Timeline, TimelineStep } from '../../src/kit/layout/timeline.tsx'
import { picture } from '../media.ts'
import { Row, Specimen } from '../specimen.tsx'

export const WorkGroup = () => (
  <>
    <Specimen title="Steps with times" uses="Timeline, TimelineStep, Milestone" span={6}>
      <Timeline>
        <TimelineStep
          state="done"
          title="Plan the videos"
          time="10:12 AM"
          detail={
            <DisclosureLine before="Done in 45s · $0.03 · " title="3 updates">
              Read the shop, chose three openings, wrote the plan
            </DisclosureLine>
          }
        />
        <TimelineStep state="failed" title="Write the lines" time="10:13 AM" detail="Failed" />
        <TimelineStep state="paused" title="Draw the frames" time="10:14 AM" detail="Paused" />
        <TimelineStep
          state="waiting"
          title="Look for a place"
          time="10:15 AM"
          detail="Two runs are before this one"
        />
        <TimelineStep state="review" title="Your review" time="10:16 AM" detail="4 frames" />
        <TimelineStep
          state="running"
          title="Film 3 videos"
          time="10:22 AM"
          detail={
            <>
              <span className="font-medium text-blue-text">Running for 4m 21s</span> · $0.11
            </>
          }
        >
          <div className="mt-1.5 rounded-sm bg-glass-1 px-2.5 py-1.5 text-13 text-ink-2">
            Video 2 of 3: light moves across the clay
          </div>
        </TimelineStep>
        <TimelineStep state="upcoming" title="Add captions and music" />
        <TimelineStep state="upcoming" title="Put them in the Library" />
      </Timeline>
      <ol>
        <Milestone tone="blue" title="Chat started" time="10:01 AM" />
        <Milestone tone="red" title="First run failed" time="10:06 AM" />
        <Milestone tone="amber" title="Key frames wait for you" time="10:17 AM" />
        <Milestone tone="neutral" title="Moved to a project" time="10:22 AM" />
      </ol>
    </Specimen>
    <Specimen title="A note to send" uses="NoteComposer" span={6}>
      <Notes />
      <Row>
        <Tick size="sm" />
        <Tick />
        <Tick size="lg" />
        <Tick tone="purple" />
        <span className="text-12 text-ink-3">Tick, on what is chosen</span>
      </Row>
    </Specimen>
    <Specimen title="A list beside its item" uses="SplitView, SplitRow" span={12}>
      <Products />
    </Specimen>
  </>
)

function Notes() {
  const [first, setFirst] = useState('')
  const [second, setSecond] = useState('The glass is a darker amber')
  const [third, setThird] = useState('A smaller flame')
  return (
    <>
      <NoteComposer
        aria-label="A change"
        placeholder="Say what to change"
        hint="You get version 2 to compare"
        value={first}
        onValueChange={setFirst}
        onSend={() => setFirst('')}
        onLeave={() => {}}
      />
      <NoteComposer
        aria-label="A note being sent"
        value={second}
        onValueChange={setSecond}
        onSend={() => {}}
        onLeave={() => {}}
        sending
      />
      <NoteComposer
        aria-label="A note that was not sent"
        value={third}
        onValueChange={setThird}
        onSend={() => setThird('')}
        onLeave={() => {}}
        failure="Not sent. Your note is kept."
      />
    </>
  )
}

const PRODUCTS = [
  ['fluted-vase', 'Fluted vase', '$64 · 12 videos'],
  ['speckle-mug', 'Speckle mug', '$22 · 9 videos'],
  ['hearth-candle', 'Hearth candle', '$28 · 31 videos'],
  ['soap-trio', 'Soap trio', '$24 · 4 videos'],
  ['dusk-lamp', 'Dusk lamp', '$118 · 6 videos'],
  ['stone-teapot', 'Stone teapot', '$78 · 2 videos'],
] as const

function Products() {
  const [chosen, setChosen] = useState<string | null>('speckle-mug')
  const product = PRODUCTS.find(([id]) => id === chosen)
  return (
    <SplitView
      open={product !== undefined}
      onBack={() => setChosen(null)}
      className="h-72 overflow-hidden rounded-md shadow-edge"
      list={PRODUCTS.map(([id, name, line]) => (
        <SplitRow
          key={id}
          leading={
            <img src={picture(`products/${id}`, '').url} alt="" className="size-9 rounded-6" />
          }
          title={name}
          line={line}
          chosen={id === chosen}
          onClick={() => setChosen(id)}
        />
      ))}
    >
      <p className="p-5 text-14 font-semibold">{product?.[1]}</p>
    </SplitView>
  )
}
