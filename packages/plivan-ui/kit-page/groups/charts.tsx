import { axisTicks } from '../../src/kit/charts/chart-axis.ts'
import { BarList } from '../../src/kit/charts/chart-bar-list.tsx'
import type { MiniChartData } from '../../src/kit/charts/chart-data.ts'
import { ChartLegend } from '../../src/kit/charts/chart-legend.tsx'
import { LineChart } from '../../src/kit/charts/chart-line.tsx'
import { MiniChart } from '../../src/kit/charts/chart-mini.tsx'
import { RankedBars } from '../../src/kit/charts/chart-ranked-bars.tsx'
import { ThinBars } from '../../src/kit/charts/chart-thin-bars.tsx'
import type { IconName } from '../../src/kit/look/icon.tsx'
import { Icon } from '../../src/kit/look/icon.tsx'
import { TileIcon } from '../../src/kit/tiles/tile-icon.tsx'
import { moneyText } from '../../src/lib/figures.ts'
import { Specimen } from '../specimen.tsx'

const NOW = [830, 950, 920, 1180, 1330, 1210, 1100, 1260, 1420, 1380, 1560, 1710, 1490, 1640]
const BEFORE = [905, 870, 885, 1010, 1100, 1190, 1120, 1080, 1150, 1240, 1190, 1300, 1330, 1280]
const dayOf = (x: number, first: number) =>
  new Date(2026, 9, first + x).toLocaleDateString('en-US', { month: 'short', day: 'numeric' })

const days = {
  cur: NOW.map((value, x) => [x, value] as const),
  prev: BEFORE.map((value, x) => [x, value] as const),
  xMax: NOW.length - 1,
  yMax: 2000,
  yTicks: axisTicks(Math.max(...NOW, ...BEFORE)).map((value) => ({
    value,
    label: moneyText(value),
  })),
  xTicks: [0, 3, 6, 9, 12].map((x) => ({ x, label: dayOf(x, 27) })),
  tipAt: (x: number) => ({
    head: 'Sales',
    cy: NOW[x],
    py: BEFORE[x],
    rows: [
      { key: 'cur' as const, label: dayOf(x, 27), value: moneyText(NOW[x] ?? 0) },
      { key: 'prev' as const, label: dayOf(x, 13), value: moneyText(BEFORE[x] ?? 0) },
    ],
  }),
}

const HOUR_NOW = 14.5
const hours = {
  ...days,
  cur: [
    ...Array.from({ length: 15 }, (_, x) => [x, x * x * 6] as const),
    [HOUR_NOW, 1260] as const,
  ],
  prev: Array.from({ length: 25 }, (_, x) => [x, x * 62] as const),
  xMax: 24,
  xTicks: [0, 6, 12, 18].map((x) => ({
    x,
    label: `${String(x).padStart(2, '0')}:00`,
    later: x > HOUR_NOW,
  })),
  nowX: HOUR_NOW,
  tipAt: (x: number) => ({
    head: `By ${x}:00`,
    cy: x > HOUR_NOW ? null : x * x * 6,
    py: x * 62,
    rows: [
      { key: 'cur' as const, label: 'Today', value: x > HOUR_NOW ? '–' : moneyText(x * x * 6) },
      { key: 'prev' as const, label: 'Yesterday', value: moneyText(x * 62) },
    ],
  }),
}

const ADS = [
  { label: 'Lights off, wick lit', value: 171 },
  { label: 'October in a jar', value: 112 },
  { label: 'Nobody needs you yet', value: 64 },
]

const MINI: Record<string, MiniChartData> = {
  'Orders by weekday': {
    kind: 'vbars',
    rows: ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'].map((label, index) => ({
      label,
      value: [18, 24, 21, 33, 41, 52, 0][index] ?? 0,
    })),
  },
  'Sales over two weeks': {
    kind: 'line',
    values: NOW,
    labels: ['Oct 27', 'Nov 9'],
    peak: '$1,710',
  },
  'Spend by format': {
    kind: 'donut',
    total: '$4.3k',
    rows: [
      { label: 'Reels', value: 2100, text: '$2,100' },
      { label: 'Stories', value: 1240, text: '$1,240' },
      { label: 'Feed', value: 690, text: '$690' },
      { label: 'Search', value: 280, text: '$280' },
    ],
  },
  'Best ads': {
    kind: 'hbars',
    rank: true,
    rows: [...ADS, { label: 'The vase stays', value: null }],
  },
  'Return on ad spend': { kind: 'stat', value: '4.23', unit: '×', sub: '0.31 more than before' },
  'Budgets used': {
    kind: 'meters',
    rows: [
      { label: 'Autumn candles', value: 82 },
      { label: 'Gift guide', value: 35 },
    ],
  },
  'What changed': {
    kind: 'list',
    rows: [
      { ico: 'megaphone', label: 'Two ads started', right: 'Nov 5' },
      { ico: 'dollar', label: 'Budget raised', right: '$40' },
      { ico: 'pause', label: 'One ad paused', right: 'Nov 2' },
    ],
  },
  'No answer': { kind: 'empty', message: 'No ads ran in this period.' },
}

const SOURCES: [icon: IconName, label: string, sales: number, orders: number][] = [
  ['meta', 'Meta ads', 9460, 184],
  ['search', 'Search', 4120, 81],
  ['mail', 'Email', 2890, 62],
  ['link', 'Direct', 1770, 35],
]

export const ChartsGroup = () => (
  <>
    <Specimen title="Two periods, data page" uses='LineChart variant="data"' span={8}>
      <ChartLegend variant="data" cur="Oct 27 – Nov 9" prev="Oct 13 – 26" className="justify-end" />
      <LineChart variant="data" ariaLabel="Sales by day" {...days} />
    </Specimen>
    <Specimen title="Shares with a thin line" uses="ThinBars" span={4}>
      <ThinBars
        rows={SOURCES.map(([icon, label, sales, orders]) => ({
          id: label,
          label,
          value: moneyText(sales),
          sub: `${orders} orders`,
          share: sales / 94.6,
          leading: (
            <TileIcon size={30}>
              <Icon name={icon} />
            </TileIcon>
          ),
          onSelect: icon === 'meta' ? () => {} : undefined,
        }))}
      />
    </Specimen>
    <Specimen title="Two periods, home page" uses="LineChart, ChartLegend" span={6}>
      <LineChart
        ariaLabel="Sales today"
        {...hours}
        legend={<ChartLegend cur="Today so far" prev="Yesterday" />}
      />
    </Specimen>
    <Specimen title="Shares with a bar" uses="BarList" span={6}>
      <BarList
        padded={false}
        rows={ADS.map(({ label, value }) => ({
          id: label,
          label,
          value,
          sub: 'orders',
          share: (value / 171) * 100,
          title: `${label}, ${value} orders`,
          onSelect: () => {},
        }))}
      />
      <RankedBars rows={ADS} tone="blue" />
    </Specimen>
    {Object.entries(MINI).map(([title, data]) => (
      <Specimen key={title} title={title} uses={`MiniChart "${data.kind}"`} span={4}>
        <MiniChart data={data} ariaLabel={title} />
      </Specimen>
    ))}
  </>
)
