import { useState } from 'react'
import { Badge } from '../src/kit/look/badge.tsx'
import { Icon } from '../src/kit/look/icon.tsx'
import { AmountCell } from '../src/kit/tables/amount-cell.tsx'
import type { TableColumn } from '../src/kit/tables/data-table-column.ts'
import { DataTable } from '../src/kit/tables/data-table.tsx'
import { SwitchCell } from '../src/kit/tables/switch-cell.tsx'
import { moneyText } from '../src/lib/figures.ts'
import { plural } from '../src/lib/words.ts'
import type { Campaign } from './campaigns.ts'

const TONES = { Active: 'green', Learning: 'blue', Paused: 'neutral' } as const

const sum = (rows: Campaign[], figure: (row: Campaign) => number) =>
  rows.reduce((total, row) => total + figure(row), 0)

/** Shows all features of a data table, with any number of campaigns. */
export function CampaignTable({ campaigns }: { campaigns: Campaign[] }) {
  const [rows, setRows] = useState(campaigns)
  const [open, setOpen] = useState<readonly string[]>(['Autumn candles', 'Morning mugs'])
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set(['Fluted vase, always on']))

  const change = (id: string, more: Partial<Campaign>) =>
    setRows((before) => before.map((row) => (row.id === id ? { ...row, ...more } : row)))

  const columns: TableColumn<Campaign>[] = [
    {
      id: 'name',
      head: 'Campaign',
      sortBy: ({ name }) => name,
      cell: ({ name, place }) => (
        <div className="truncate">
          <span className={place && 'font-medium'}>{name}</span>
          {place && <span className="ml-2.5 text-12 text-ink-3">{place}</span>}
        </div>
      ),
      total: `All ${plural(rows.length, 'campaign')}`,
    },
    {
      id: 'status',
      head: 'Status',
      width: 104,
      cell: ({ status }) => status && <Badge tone={TONES[status]}>{status}</Badge>,
    },
    {
      id: 'on',
      head: 'On',
      width: 136,
      cell: ({ id, name, on, turning }) => (
        <SwitchCell
          label={name}
          on={on}
          busy={turning}
          onChange={(next) => change(id, { on: next })}
        />
      ),
      total: (
        <span className="text-12 font-normal text-ink-3">
          {rows.filter(({ on }) => on).length} on
        </span>
      ),
    },
    {
      id: 'budget',
      head: 'Daily budget',
      width: 120,
      num: true,
      sortBy: ({ budget }) => budget,
      cell: ({ id, name, budget, saving, refusal }) => (
        <AmountCell
          label={`Daily budget of ${name}`}
          amount={budget}
          saving={saving}
          refusal={refusal}
          onSave={(next) => change(id, { budget: next, refusal: undefined })}
        />
      ),
      total: moneyText(sum(rows, ({ budget }) => budget)),
    },
    {
      id: 'spend',
      head: 'Spend',
      width: 108,
      num: true,
      sortBy: ({ spend }) => spend,
      cell: ({ spend }) => moneyText(spend),
      total: moneyText(sum(rows, ({ spend }) => spend)),
    },
    {
      id: 'purchases',
      head: 'Purchases',
      width: 104,
      num: true,
      sortBy: ({ purchases }) => purchases,
      cell: ({ purchases }) => purchases,
      total: sum(rows, ({ purchases }) => purchases),
    },
    {
      id: 'roas',
      head: 'ROAS',
      hint: 'Sales for each dollar spent',
      width: 88,
      num: true,
      sortBy: ({ roas }) => roas,
      cell: ({ roas }) => `${roas}×`,
    },
    {
      id: 'page',
      head: '',
      width: 52,
      cell: () => (
        <Icon name="arrow-right" size={16} className="text-ink-3 group-hover/row:text-ink-1" />
      ),
    },
  ]

  return (
    <DataTable
      label="Campaigns"
      columns={columns}
      rows={rows}
      nameOf={({ name }) => name}
      defaultSort={{ column: 'spend', down: true }}
      levels={{
        isOpen: ({ id }) => open.includes(id),
        onToggle: ({ id }) =>
          setOpen(open.includes(id) ? open.filter((each) => each !== id) : [...open, id]),
        innerOf: ({ adSets }) => adSets,
      }}
      ticks={{ ticked, onChange: setTicked }}
      onRowPress={() => {}}
    />
  )
}
