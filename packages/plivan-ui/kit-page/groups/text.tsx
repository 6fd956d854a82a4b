import { Checkbox } from '../../src/kit/fields/checkbox.tsx'
import { Badge } from '../../src/kit/look/badge.tsx'
import { CellMain, Table, Tbody, Td, Th, Thead, Tr } from '../../src/kit/tables/table.tsx'
import { ClampedMarkdown, ClampedText } from '../../src/kit/text/clamped-text.tsx'
import { FailureText } from '../../src/kit/text/failure-text.tsx'
import { Markdown } from '../../src/kit/text/markdown.tsx'
import { MarkedText } from '../../src/kit/text/marked-text.tsx'
import { useAge } from '../../src/kit/watch/now.ts'
import { Specimen, State } from '../specimen.tsx'

const REPORT = `## What sold last week

Videos that **open on the flame** brought 171 orders[^1]. Three things to do next:

1. Make two more of *Lights off, wick lit*
2. Pause \`gift-guide-03\`
3. Look at [the shop page](https://fernandember.example/candles)

| Ad | Orders | Cost |
| --- | ---: | ---: |
| Lights off, wick lit | 171 | $10.76 |
| October in a jar | 112 | $10.09 |

> The first second decides.

[^1]: Orders within seven days after a click.`

const LONG =
  'The candle stands on a dark table. A hand lights the wick, the room turns amber, and the label can be read for two full seconds before the words come in. The last frame holds the price and the name of the shop, with nothing else moving but the flame.'

const ISSUES =
  'ads[0].title: Must be at most 40 characters long ads[2].title: Must be at most 40 characters long budget.daily: Must be a number above 0 Details: 422 Unprocessable request f3a9'

const opened = new Date(Date.now() - 5 * 60_000).toISOString()

export const TextGroup = () => (
  <>
    <Specimen title="Written by the service" uses="Markdown" span={6}>
      <Markdown text={REPORT} />
    </Specimen>
    <Specimen title="Long texts" uses="ClampedText, ClampedMarkdown, MarkedText" span={6}>
      <State name="Two lines">
        <ClampedText text={LONG} />
      </State>
      <State name="Markdown, small, three lines">
        <ClampedMarkdown text={REPORT} size="sm" lines={3} />
      </State>
      <State name="Failure">
        <FailureText text={ISSUES} />
      </State>
      <State name="Failure without issues">
        <FailureText text="The render stopped halfway." />
      </State>
      <State name="Search hits and ages">
        <p>
          <MarkedText
            segments={[
              { text: 'Hearth ', hit: false },
              { text: 'cand', hit: true },
              { text: 'le, ', hit: false },
            ]}
          />
          <Age time={opened} />
        </p>
      </State>
    </Specimen>
    <Specimen title="Table" uses="Table, Tr, Td, CellMain" span={12} className="px-0 pt-2 pb-0">
      <Table>
        <Thead>
          <Tr>
            <Th check>
              <span className="sr-only">Pick</span>
            </Th>
            <Th>Campaign</Th>
            <Th>State</Th>
            <Th num>Spend</Th>
            <Th num>Orders</Th>
            <Th num>Against before</Th>
          </Tr>
        </Thead>
        <Tbody>
          {CAMPAIGNS.map(({ name, sub, state, mark, tone, figures }, index) => (
            <Tr key={name} mark={mark} selected={index === 1} clickable>
              <Td check>
                <Checkbox aria-label={`Pick ${name}`} checked={index === 1} />
              </Td>
              <Td>
                <CellMain title={name} sub={sub} />
              </Td>
              <Td>
                <Badge tone={mark ?? 'neutral'}>{state}</Badge>
              </Td>
              <Td num>{figures[0]}</Td>
              <Td num>{figures[1]}</Td>
              <Td num tone={tone}>
                {figures[2]}
              </Td>
            </Tr>
          ))}
        </Tbody>
      </Table>
    </Specimen>
  </>
)

const Age = ({ time }: { time: string }) => <span className="text-ink-3">{useAge(time)}</span>

const CAMPAIGNS = [
  {
    name: 'Autumn candles',
    sub: 'Home fragrance',
    state: 'Active',
    mark: 'green',
    tone: 'green',
    figures: ['$1,840', 171, '+12%'],
  },
  {
    name: 'Fluted vase, always on',
    sub: 'Ceramics',
    state: 'Learning',
    mark: 'blue',
    tone: 'default',
    figures: ['$1,120', 88, '+1%'],
  },
  {
    name: 'Gift guide test',
    sub: undefined,
    state: 'Rejected',
    mark: 'red',
    tone: 'red',
    figures: ['$760', 64, '−8%'],
  },
  {
    name: 'Summer set',
    sub: 'Ended Sep 30',
    state: 'Ended',
    mark: undefined,
    tone: 'muted',
    figures: ['$0', 0, '–'],
  },
] as const
