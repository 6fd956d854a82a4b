import { useCallback, useEffect, useState } from 'react'
import { useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { PageHead } from '../../frame/page-head.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { PageInner } from '../../kit/layout/page-frame.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { reloadConnections } from '../../settings/entry/connections.ts'
import { AddToBoardDialog } from '../board/add-to-board-dialog.tsx'
import type { BoardNumbers } from '../board/board-chart-view.tsx'
import { Board } from '../board/board.tsx'
import { DATA_COPY as COPY } from '../data-copy.ts'
import { useAdsData } from '../entry/ads-data.ts'
import { useTickingClock } from '../entry/page-clock.ts'
import { rangeTitle } from '../entry/range-words.ts'
import { ADS_RANGES } from '../figures/filters.ts'
import { useTurnedOn } from '../reads/use-turned-on.ts'
import { AskStrip } from './ask-strip.tsx'
import { ChoiceMenu } from './choice-menu.tsx'
import { DataSection } from './data-section.tsx'
import { DataFilters, PrintedFilters } from './filters.tsx'
import { NotConnected } from './not-connected.tsx'
import { notifyData } from './notify-data.ts'
import { Numbers } from './numbers.tsx'
import { Failed, Waiting } from './page-states.tsx'
import { useAddressAction } from './use-address-action.ts'
import { type MetaStatus, useMetaStatus } from './use-meta-status.ts'
import './data-page.css'

const RANGES = ADS_RANGES.map((id) => ({ id, label: rangeTitle(id) }))

/** The results of the shop's ads, answers to questions about them, and the operator's own board. */
export function DataPage() {
  const adapter = useAdsData()
  const { dashboard, board, status, error, errorCode, ...asking } = useAdapterSnapshot(adapter)
  const { meta, reload: checkAgain } = useMetaStatus()
  const [adding, setAdding] = useState(false)
  const readAgain = useCallback(() => void adapter.reload(), [adapter])
  useTickingClock()
  useTurnedOn(isConnected(meta), readAgain)
  useEffect(() => {
    // Meta may no longer accept the connection. Reading it again also updates the settings.
    if (status === 'error') void reloadConnections()
  }, [status])
  useAddressAction('new', () => setAdding(true))

  async function add(titles: string[]) {
    const result = await adapter.addManyToBoard(titles)
    notifyData(result)
    return result.ok
  }

  function numbers() {
    const { states } = COPY
    if (meta.state === 'loading') return <Waiting text={states.checking} onRetry={checkAgain} />
    if (meta.state === 'error') {
      return (
        <Failed
          title={states.checkFailed}
          message={meta.message}
          code={meta.code}
          onRetry={checkAgain}
        />
      )
    }
    if (!meta.connected) return <NotConnected refused={meta.status === 'invalid'} />
    if (status === 'ready') return <Numbers dashboard={dashboard} />
    if (status !== 'error') return <Waiting text={states.loading} onRetry={readAgain} />
    return (
      <Failed
        title={states.failed}
        message={error || states.failedFallback}
        code={errorCode}
        onRetry={readAgain}
      />
    )
  }

  const isOff = isConnected(meta) === false
  return (
    <PageInner width="wide" data-page="data" className="@container">
      <PageHead
        title={COPY.title}
        // Reserves the height of the line, so that the page does not jump when the text appears.
        sub={
          !isOff && (
            <span className="block min-h-5">
              {status === 'ready' && dashboard.sub}
              <PrintedFilters dashboard={dashboard} />
            </span>
          )
        }
        className="mb-4"
        actions={
          <div className="flex flex-wrap items-center gap-2 print:hidden">
            <ChoiceMenu
              value={dashboard.filters.range}
              options={RANGES}
              onChange={adapter.setRange}
              title={COPY.range.hint}
            >
              <Button
                title={COPY.range.hint}
                aria-label={`${COPY.range.name}: ${rangeTitle(dashboard.filters.range)}`}
              >
                <Icon name="calendar" />
                {rangeTitle(dashboard.filters.range)}
                <Icon name="chevron-down" />
              </Button>
            </ChoiceMenu>
            <Button onClick={() => setAdding(true)}>
              <Icon name="plus" />
              {COPY.board.add}
            </Button>
            <Button onClick={() => window.print()}>
              <Icon name="download" />
              {COPY.exportPdf}
            </Button>
          </div>
        }
      />
      {!isOff && (
        <>
          <DataFilters dashboard={dashboard} />
          <AskStrip {...asking} summary={dashboard.summary} />
        </>
      )}
      {numbers()}

      <DataSection title={COPY.board.title} meta={board.meta} />
      <Board
        items={board.items}
        numbers={{
          dashboard,
          meta: boardStateOf(meta, status),
          onToggleCampaign: adapter.toggleCampaign,
        }}
        onRemove={(index) => void adapter.removeFromBoard(index).then(notifyData)}
        onAdd={() => setAdding(true)}
      />
      <AddToBoardDialog
        open={adding}
        onOpenChange={setAdding}
        choices={board.choices}
        onAdd={add}
      />
    </PageInner>
  )
}

/** Undefined until the connection state is known. */
const isConnected = (meta: MetaStatus) => (meta.state === 'ready' ? meta.connected : undefined)

function boardStateOf(meta: MetaStatus, status: string): BoardNumbers['meta'] {
  if (isConnected(meta) === false) return 'off'
  if (meta.state === 'error' || status === 'error') return 'error'
  return meta.state === 'ready' && status === 'ready' ? 'on' : 'pending'
}
