import { Button } from '../../src/kit/buttons/button.tsx'
import { KpiStrip, KpiStripItem } from '../../src/kit/charts/kpi-strip.tsx'
import { LoadNotice } from '../../src/kit/progress/load-notice.tsx'
import type { TableColumn } from '../../src/kit/tables/data-table-column.ts'
import { DataTable } from '../../src/kit/tables/data-table.tsx'
import { CampaignTable } from '../campaign-table.tsx'
import { type Campaign, CAMPAIGNS } from '../campaigns.ts'
import { State } from '../specimen.tsx'

const columns: TableColumn<Campaign>[] = [
  { id: 'name', head: 'Campaign', cell: ({ name }) => name },
  { id: 'on', head: 'On', width: 72, cell: ({ on }) => (on ? 'On' : 'Off') },
  { id: 'budget', head: 'Budget', width: 88, num: true, cell: ({ budget }) => budget },
  { id: 'spend', head: 'Spend', width: 88, num: true, cell: ({ spend }) => spend },
]

const nothing = () => {}

export const TablesGroup = () => (
  <>
    <div className="col-span-12">
      <KpiStrip>
        <KpiStripItem
          label="Sales"
          value="$18,224"
          change={{ direction: 'up', by: '12%', good: true }}
          chosen
          onChoose={nothing}
        />
        <KpiStripItem
          label="Spend"
          value="$4,130"
          change={{ direction: 'down', by: '4%', good: true, word: 'less' }}
          onChoose={nothing}
        />
        <KpiStripItem
          label="ROAS"
          value="4.4×"
          change={{ direction: 'up', by: '17%', good: true }}
          onChoose={nothing}
        />
        <KpiStripItem label="Purchases" value="362" change={{ direction: 'up', by: '11%' }} />
        <KpiStripItem
          label="CPM"
          value="$9.84"
          change={{ direction: 'up', by: '3%', good: false }}
        />
        <KpiStripItem label="CTR" value="" loading />
      </KpiStrip>
    </div>
    <div className="col-span-12">
      <CampaignTable campaigns={CAMPAIGNS} />
    </div>
    <div className="col-span-12 grid grid-cols-2 gap-3 *:*:w-full">
      <State name="Being read, slowly">
        <DataTable
          label="Campaigns being read"
          columns={columns}
          rows={undefined}
          nameOf={({ name }) => name}
          message={
            <LoadNotice
              icon="clock"
              title="Meta is slow today"
              message="We keep asking. Your ads keep running."
              onRetry={nothing}
            />
          }
        />
      </State>
      <State name="Filtered to nothing">
        <DataTable
          label="No campaigns"
          columns={columns}
          rows={[]}
          nameOf={({ name }) => name}
          message={
            <div className="flex flex-col items-center gap-3 py-10 text-14 font-semibold">
              No campaign is paused.
              <Button size="sm">Clear filters</Button>
            </div>
          }
        />
      </State>
    </div>
  </>
)
