import type { ReactNode } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { CreditCost, CreditLine } from './buttons/credit-chip.tsx'
import { BarList } from './charts/chart-bar-list.tsx'
import { ChartLegend } from './charts/chart-legend.tsx'
import { MiniChart } from './charts/chart-mini.tsx'
import { ThinBars } from './charts/chart-thin-bars.tsx'
import { KpiStripItem } from './charts/kpi-strip.tsx'
import { FilterBar } from './filters/filter-bar.tsx'
import { Banner } from './layout/banner.tsx'
import { Disclosure, DisclosureLine } from './layout/disclosure.tsx'
import { Fact, Facts } from './layout/facts.tsx'
import { FileRow } from './layout/file-row.tsx'
import { ShortcutHint } from './look/kbd.tsx'
import { MARKS } from './look/marks-pictures.ts'
import { ProductIcon, SocialMark } from './look/marks.tsx'
import { MediaThumbnail } from './media/media-thumbnail.tsx'
import { LoadNotice } from './progress/load-notice.tsx'
import { DataTable } from './tables/data-table.tsx'
import { SelectionBar } from './tables/selection-bar.tsx'
import { CellMain } from './tables/table.tsx'

const own = { id: 'mine', className: 'my-own-class' }
const candle = { kind: 'image', url: MARKS.tiktok, name: 'Candle' } as const
const rows = [{ label: 'Reels', value: 2 }]

const VIEWS: Record<string, ReactNode> = {
  SocialMark: <SocialMark {...own} name="tiktok" />,
  ProductIcon: <ProductIcon {...own} size={30} />,
  CreditCost: <CreditCost {...own}>80</CreditCost>,
  CreditLine: <CreditLine {...own} cost={80} />,
  ShortcutHint: <ShortcutHint {...own} label="⌘S" />,
  CellMain: <CellMain {...own} title="Autumn" />,
  Banner: <Banner {...own} title="Read only." />,
  LoadNotice: (
    <LoadNotice {...own} icon="clock" title="Slow" message="We keep asking" onRetry={() => {}} />
  ),
  FilterBar: <FilterBar {...own} />,
  SelectionBar: <SelectionBar {...own} label="Picked" count="2 picked" />,
  FileRow: (
    <FileRow {...own} name="a.png" media="image" state={{ phase: 'waiting' }} line="Waiting" />
  ),
  Disclosure: <Disclosure {...own} title="Details" />,
  DisclosureLine: <DisclosureLine {...own} title="3 updates" />,
  Facts: <Facts {...own} />,
  Fact: <Fact {...own} label="Price" />,
  KpiStripItem: <KpiStripItem {...own} label="Sales" value="$4" />,
  DataTable: <DataTable {...own} label="Ads" columns={[]} rows={[]} nameOf={() => ''} />,
  MediaThumbnail: <MediaThumbnail {...own} media={candle} onOpen={() => {}} />,
  ChartLegend: <ChartLegend {...own} cur="Now" prev="Before" />,
  BarList: <BarList {...own} rows={[]} />,
  ThinBars: <ThinBars {...own} rows={[]} />,
  hbars: <MiniChart {...own} data={{ kind: 'hbars', rows }} />,
  vbars: <MiniChart {...own} data={{ kind: 'vbars', rows }} />,
  donut: <MiniChart {...own} data={{ kind: 'donut', rows }} />,
  line: <MiniChart {...own} data={{ kind: 'line', values: [1, 2] }} />,
  stat: <MiniChart {...own} data={{ kind: 'stat', value: '4.2' }} />,
  meters: <MiniChart {...own} data={{ kind: 'meters', rows }} />,
  list: <MiniChart {...own} data={{ kind: 'list', rows: [] }} />,
  empty: <MiniChart {...own} data={{ kind: 'empty', message: 'No ads' }} />,
}

test.each(Object.entries(VIEWS))(
  '%s takes the id and the class that its caller adds',
  async (_, view) => {
    const { container } = await render(view)
    expect(container.firstElementChild).toHaveAttribute('id', 'mine')
    expect(container.firstElementChild).toHaveClass('my-own-class')
  },
)
