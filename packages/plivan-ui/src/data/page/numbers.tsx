import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { AddToBoardButton } from '../board/add-to-board-button.tsx'
import { DATA_COPY as COPY } from '../data-copy.ts'
import { useAdsData } from '../entry/ads-data.ts'
import type { AdsDashboard } from '../figures/dashboard.ts'
import type { PulseBlock } from '../figures/pulse.ts'
import { BreakdownTable } from '../sections/breakdown-table.tsx'
import { CampaignTable } from '../sections/campaign-table.tsx'
import { KeyMetrics } from '../sections/key-metrics.tsx'
import { PulseCards } from '../sections/pulse-cards.tsx'
import { PerformanceCard, SourcesCard } from './cards.tsx'
import { FilterSelect } from './choice-menu.tsx'
import { DataSection } from './data-section.tsx'
import { notifyData } from './notify-data.ts'

const { widgets } = COPY.board

const BREAKDOWNS = [
  { id: 'day', label: COPY.filters.breakdown.options.day },
  { id: 'age', label: COPY.filters.breakdown.options.age },
  { id: 'country', label: COPY.filters.breakdown.options.country },
] as const

/** All figures and tables of the range. */
export function Numbers({ dashboard }: { dashboard: AdsDashboard }) {
  const adapter = useAdsData()
  const { breakdown, campaigns, pulse } = dashboard
  const adding = (title: string) => () => void adapter.addToBoard(title).then(notifyData)
  return (
    <>
      <DataSection title={COPY.keyMetrics} meta={dashboard.vsLabel}>
        <AddToBoardButton section="key-metrics" onAdd={adding(widgets.keyMetrics)} />
      </DataSection>
      <KeyMetrics cells={dashboard.keyMetrics} onSelect={adapter.setMetric} />
      {dashboard.firstPartyNote && (
        <p className="mt-2 text-12 text-ink-3">{dashboard.firstPartyNote}</p>
      )}
      <div className="mt-3 grid grid-cols-[minmax(0,2.2fr)_minmax(0,1fr)] gap-3 @max-[1092px]:grid-cols-[minmax(0,1.7fr)_minmax(0,1fr)] @max-[812px]:grid-cols-1 print:grid-cols-1">
        <PerformanceCard
          chart={dashboard.chart}
          onMetric={adapter.setMetric}
          onAdd={adding(widgets.performance)}
        />
        <SourcesCard sources={dashboard.sources} onAdd={adding(widgets.sources)} />
      </div>

      <DataSection title={COPY.campaigns.title} meta={dashboard.campaignsMeta}>
        <AddToBoardButton section="campaigns" onAdd={adding(widgets.campaigns)} />
      </DataSection>
      {campaigns.length > 0 ? (
        <CampaignTable rows={campaigns} onToggle={adapter.toggleCampaign} />
      ) : (
        <Nothing text={COPY.campaigns.none} />
      )}

      <DataSection title={COPY.pulse.title} meta={pulse.meta}>
        <AddToBoardButton section="pulse" onAdd={adding(widgets.pulse)} />
      </DataSection>
      <Pulse pulse={pulse} onToggle={adapter.togglePulse} />

      <DataSection title={COPY.breakdown.title} meta={breakdown.meta}>
        <FilterSelect
          icon="sliders"
          name={COPY.filters.breakdown.name}
          title={COPY.filters.breakdown.hint}
          value={breakdown.by}
          options={BREAKDOWNS}
          onChange={adapter.setBreakdown}
        />
        <AddToBoardButton section="breakdown" onAdd={adding(widgets.breakdown)} />
      </DataSection>
      {breakdown.rows.length > 0 ? (
        <BreakdownTable breakdown={breakdown} />
      ) : (
        <Nothing text={COPY.breakdown.none} />
      )}
    </>
  )
}

const Nothing = ({ text }: { text: string }) => <p className="text-14 text-ink-3">{text}</p>

function Pulse({ pulse, onToggle }: { pulse: PulseBlock; onToggle: () => void }) {
  if (pulse.cards.length === 0) return <Nothing text={COPY.pulse.none} />
  return (
    <>
      <PulseCards cards={pulse.cards} />
      {pulse.more > 0 && (
        <div className="mt-2 flex justify-center print:hidden">
          <Button size="sm" variant="ghost" aria-expanded={pulse.all} onClick={onToggle}>
            {pulse.moreLabel}
            <Icon name={pulse.all ? 'chevron-up' : 'chevron-down'} />
          </Button>
        </div>
      )}
    </>
  )
}
