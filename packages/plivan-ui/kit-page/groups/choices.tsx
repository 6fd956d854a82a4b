import { useState } from 'react'
import { Checkbox } from '../../src/kit/fields/checkbox.tsx'
import { Chip, Chips } from '../../src/kit/fields/chip.tsx'
import { RadioCard, RadioCardGroup } from '../../src/kit/fields/radio-card.tsx'
import { RadioGroup, RadioGroupItem, RadioRing } from '../../src/kit/fields/radio-group.tsx'
import { Segmented } from '../../src/kit/fields/segmented.tsx'
import { Stepper } from '../../src/kit/fields/stepper.tsx'
import { Switch } from '../../src/kit/fields/switch.tsx'
import { Tabs, TabsContent, TabsCount, TabsList, TabsTrigger } from '../../src/kit/layout/tabs.tsx'
import { Badge } from '../../src/kit/look/badge.tsx'
import { Icon } from '../../src/kit/look/icon.tsx'
import { tileClass } from '../../src/kit/tiles/tile.ts'
import { cn } from '../../src/lib/cn.ts'
import { picture } from '../media.ts'
import { Row, Specimen } from '../specimen.tsx'

const MEDIA = [
  { value: 'videos', label: 'Videos' },
  { value: 'pictures', label: 'Pictures' },
  { value: 'all', label: 'All' },
]

export const ChoicesGroup = () => (
  <>
    <Specimen title="One of a few" uses="Segmented, Tabs, RadioGroup" span={4}>
      <Segmented aria-label="Media" defaultValue="videos" options={MEDIA} />
      <Segmented aria-label="Media, small" size="sm" defaultValue="all" options={MEDIA} />
      <Tabs defaultValue="running">
        <TabsList aria-label="Campaigns">
          <TabsTrigger value="running">
            Running <TabsCount>4</TabsCount>
          </TabsTrigger>
          <TabsTrigger value="paused">
            Paused <TabsCount>2</TabsCount>
          </TabsTrigger>
          <TabsTrigger value="ended" disabled>
            Ended
          </TabsTrigger>
        </TabsList>
        <TabsContent value="running" className="pt-3 text-13 text-ink-3">
          Four campaigns spend money today.
        </TabsContent>
        <TabsContent value="paused" className="pt-3 text-13 text-ink-3">
          Two campaigns wait.
        </TabsContent>
      </Tabs>
      <RadioGroup defaultValue="week" aria-label="Summary">
        {['Every day', 'Every week'].map((label) => (
          <RadioGroupItem
            key={label}
            value={label.endsWith('week') ? 'week' : 'day'}
            className="flex items-center gap-2.5 text-14"
          >
            <RadioRing />
            {label}
          </RadioGroupItem>
        ))}
      </RadioGroup>
    </Specimen>
    <Specimen title="On and off" uses="Switch, Checkbox, Stepper, Chip" span={4}>
      <Row>
        <Switch aria-label="On" defaultChecked />
        <Switch aria-label="Off" />
        <Switch aria-label="Busy" busy checked />
        <Switch aria-label="Disabled" disabled />
        <Switch aria-label="Small" size="sm" defaultChecked />
      </Row>
      <Row>
        <Ticks />
        <Amount />
      </Row>
      <Moods />
      <Chips>
        <Chip size="sm" onRemove={() => {}}>
          hearth-candle.jpg
        </Chip>
        <Chip size="sm">15 s</Chip>
        <Chip size="sm">9:16</Chip>
        <Chip disabled tag={<Badge tone="blue">Soon</Badge>}>
          Voice
        </Chip>
      </Chips>
      <Row>
        {[true, false].map((on) => (
          <button
            key={String(on)}
            type="button"
            aria-pressed={on}
            className={cn('flex-1 rounded-md p-3 text-13', tileClass(on))}
          >
            {on ? 'A chosen tile' : 'Another tile'}
          </button>
        ))}
      </Row>
    </Specimen>
    <Specimen title="One with an explanation" uses="RadioCardGroup, RadioCard" span={4}>
      <RadioCardGroup defaultValue="ask" aria-label="Spending">
        <RadioCard
          value="ask"
          title="Ask me before spending"
          description="Every plan waits for your approval"
        />
        <RadioCard
          value="run"
          title="Run approved plans at once"
          description="Up to 500 credits a day"
        />
        <RadioCard
          value="candle"
          title="Hearth candle"
          description="Best seller this month"
          thumbnail={picture('products/hearth-candle', '').url}
        />
        <RadioCard
          value="meta"
          title="Publish to Meta"
          description="Connect it first"
          icon={<Icon name="megaphone" size={16} />}
          disabled
        />
      </RadioCardGroup>
    </Specimen>
  </>
)

function Ticks() {
  const [checked, setChecked] = useState(true)
  return (
    <>
      <Checkbox aria-label="Pick" checked={checked} onCheckedChange={setChecked} />
      <Checkbox
        aria-label="Pick the other"
        checked={!checked}
        onCheckedChange={(on) => setChecked(!on)}
      />
      <Checkbox aria-label="Cannot be picked" checked disabled />
    </>
  )
}

function Amount() {
  const [count, setCount] = useState(3)
  return <Stepper label="Videos" value={count} onValueChange={setCount} min={1} max={5} />
}

function Moods() {
  const [cosy, setCosy] = useState(true)
  return (
    <Chips>
      <Chip ai icon={<Icon name="sparkle" />} selected={cosy} onSelectedChange={setCosy}>
        Cosy evening
      </Chip>
      <Chip selected={!cosy} onSelectedChange={(on) => setCosy(!on)}>
        Gift idea
      </Chip>
      <Chip dashed icon={<Icon name="plus" />}>
        Add
      </Chip>
    </Chips>
  )
}
