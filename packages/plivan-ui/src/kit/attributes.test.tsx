import type { ReactNode } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { Banner } from './banner.tsx'
import { BarList } from './chart-bar-list.tsx'
import { ChartLegend } from './chart-legend.tsx'
import { MiniChart } from './chart-mini.tsx'
import { ThinBars } from './chart-thin-bars.tsx'
import { CreditCost, CreditLine } from './credit-chip.tsx'
import { DataTable } from './data-table.tsx'
import { Disclosure, DisclosureLine } from './disclosure.tsx'
import { Fact, Facts } from './facts.tsx'
import { FileRow } from './file-row.tsx'
import { FilterBar } from './filter-bar.tsx'
import { ShortcutHint } from './kbd.tsx'
import { KpiStripItem } from './kpi-strip.tsx'
import { LoadNotice } from './load-notice.tsx'
import { MARKS } from './marks-pictures.ts'
import { ProductIcon, SocialMark } from './marks.tsx'
import { MediaThumbnail } from './media-thumbnail.tsx'
import { SelectionBar } from './selection-bar.tsx'
import { CellMain } from './table.tsx'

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

test.each(Object.entries(VIEWS))('%s takes what its caller adds', async (_, view) => {
  const { container } = await render(view)
  expect(container.firstElementChild).toHaveAttribute('id', 'mine')
  expect(container.firstElementChild).toHaveClass('my-own-class')
})
