import { FEATURE_LATER } from '../../core/feature-later.ts'
import { moneyText, num, usd } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import { DATA_COPY } from '../data-copy.ts'
import { rangeTitle } from '../entry/range-words.ts'
import type { BoardChart } from '../figures/board-chart.ts'
import type { CreativeRow } from '../figures/creative-rows.ts'
import type { AdsRange } from '../figures/filters.ts'
import type { Board, SavedItem } from './stored-board.ts'

const COPY = DATA_COPY.board

/** The data for the catalogue's charts. */
export interface BoardContext {
  campaigns: readonly { name: string; metrics: { reach: number } }[]
  creatives: readonly CreativeRow[]
  flows: readonly { name: string; live: boolean; recovered: number }[]
  currency: string
  range: AdsRange
}

interface Widget {
  /** The description in the catalogue. */
  about: string
  chart: (context: BoardContext) => BoardChart
  /** True if the chart shows Meta's figures and so needs the connection to Meta. */
  ofMeta?: boolean
  /** True if there is no data for this chart yet, so it cannot be added. */
  later?: boolean
}

const part = (name: 'km' | 'chart' | 'cb' | 'brk' | 'pulse') => (): BoardChart => ({
  kind: 'ads',
  part: name,
})

/** Every chart that can be put on the board, by the title under which it is stored. */
const BOARD_CATALOGUE: ReadonlyMap<string, Widget> = new Map([
  [COPY.widgets.keyMetrics, { about: COPY.about.keyMetrics, chart: part('km') }],
  [COPY.widgets.performance, { about: COPY.about.performance, chart: part('chart') }],
  [COPY.widgets.sources, { about: COPY.about.sources, chart: () => ({ kind: 'sources' }) }],
  [COPY.widgets.campaigns, { about: COPY.about.campaigns, chart: part('cb') }],
  [COPY.widgets.pulse, { about: COPY.about.pulse, chart: part('pulse') }],
  [COPY.widgets.breakdown, { about: COPY.about.breakdown, chart: part('brk') }],
  [
    COPY.widgets.creatives,
    {
      about: COPY.about.creatives,
      ofMeta: true,
      chart: ({ creatives, currency }) =>
        ranked(
          creatives.map(({ title, orders, spend }) => ({
            label: title,
            value: orders,
            text: `${num(orders)} · ${usd(spend, currency)}`,
          })),
          COPY.noCreatives,
        ),
    },
  ],
  [
    COPY.widgets.reach,
    {
      about: COPY.about.reach,
      ofMeta: true,
      chart: ({ campaigns }) =>
        ranked(
          campaigns.map(({ name, metrics: { reach } }) => ({
            label: name,
            value: reach,
            text: num(reach),
          })),
          COPY.noCampaigns,
        ),
    },
  ],
  [
    COPY.widgets.flows,
    {
      about: COPY.about.flows,
      later: !FEATURE_LATER.retargeting,
      chart: ({ flows, currency }) =>
        ranked(
          flows
            .filter(({ live, recovered }) => live || recovered > 0)
            .map(({ name, recovered }) => ({
              label: name,
              value: recovered || null,
              text: recovered > 0 ? moneyText(recovered, currency) : undefined,
            })),
          COPY.noFlows,
        ),
    },
  ],
] satisfies [string, Widget][])

const ROWS_MAX = 5

interface RankedRow {
  label: string
  value: number | null
  text?: string | undefined
}

function ranked(rows: RankedRow[], message: string): BoardChart {
  if (rows.length === 0) return { kind: 'empty', message }
  const best = rows.toSorted((a, b) => (b.value ?? 0) - (a.value ?? 0)).slice(0, ROWS_MAX)
  return { kind: 'hbars', rank: true, rows: best }
}

export interface BoardItem extends Omit<SavedItem, 'chart'>, Pick<Widget, 'ofMeta'> {
  chart: BoardChart
  /** The position on the board. */
  index: number
}

/** Everything on the board: the catalogue's charts, then the saved ones. */
export function boardItems({ widgets, saved }: Board, context: BoardContext): BoardItem[] {
  const drawn = widgets.map((title) => {
    const widget = BOARD_CATALOGUE.get(title)
    const isKnown = widget && !widget.later
    const chart = isKnown ? widget.chart(context) : NOT_CONNECTED
    const { ofMeta } = widget ?? {}
    return { title, sub: rangeTitle(context.range), chart, bullets: [], ofMeta }
  })
  return [...drawn, ...saved].map((item, index) => ({ ...item, index }))
}

const NOT_CONNECTED: BoardChart = { kind: 'empty', message: COPY.notConnected }

export function boardMeta({ widgets, saved }: Board) {
  const count = widgets.length + saved.length
  return count > 0 ? plural(count, 'chart') : ''
}

/** The catalogue's charts that can still be added. */
export const boardChoices = ({ widgets }: Board) =>
  [...BOARD_CATALOGUE].flatMap(([title, { about, later }]) =>
    later || widgets.includes(title) ? [] : [{ title, sub: about }],
  )

export type BoardChoice = ReturnType<typeof boardChoices>[number]
