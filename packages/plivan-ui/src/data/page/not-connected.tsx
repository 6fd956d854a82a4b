import { useState } from 'react'
import { DataVisual } from '../../frame/first-pages/data-visual.tsx'
import {
  FirstPage,
  FirstPageQuiet,
  trackFirstPageCta,
} from '../../frame/first-pages/first-page.tsx'
import { FIRST_RUN_COPY } from '../../frame/first-pages/first-run-copy.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { ConnectMeta } from '../../settings/entry/connect-meta.ts'
import { WhatYouNeedDialog } from '../../settings/entry/what-you-need-dialog.tsx'
import { DATA_COPY } from '../data-copy.ts'

const COPY = FIRST_RUN_COPY.data

/** Shown instead of the numbers until the shop is connected. */
export function NotConnected({ refused }: { refused: boolean }) {
  const [connecting, setConnecting] = useState(false)
  const connect = () => setConnecting(true)
  return (
    <>
      {refused ? <Refused onConnect={connect} /> : <DataFirstPage onConnect={connect} />}
      <ConnectMeta
        open={connecting}
        onClose={() => setConnecting(false)}
        onConnected={() => setConnecting(false)}
      />
    </>
  )
}

/** For a shop that was connected before and needs no introduction. */
const Refused = ({ onConnect }: { onConnect: () => void }) => (
  <EmptyState
    icon={<Icon name="chart" />}
    title={DATA_COPY.refused.title}
    description={DATA_COPY.refused.text}
    action={
      <Button variant="primary" onClick={onConnect}>
        <Icon name="meta" />
        {DATA_COPY.refused.connect}
      </Button>
    }
    className="py-16"
  />
)

function DataFirstPage({ onConnect }: { onConnect: () => void }) {
  const [asking, setAsking] = useState(false)
  return (
    <>
      <FirstPage
        page="data"
        kicker={COPY.kicker}
        title={COPY.title}
        points={COPY.points}
        visual={<DataVisual />}
        className="print:hidden"
        primary={
          <Button
            variant="primary"
            size="lg"
            onClick={() => {
              trackFirstPageCta('data', 'primary', 'connect_meta')
              onConnect()
            }}
          >
            <Icon name="meta" />
            {COPY.cta}
          </Button>
        }
        quiet={
          <FirstPageQuiet
            onClick={() => {
              trackFirstPageCta('data', 'quiet', 'what_you_need')
              setAsking(true)
            }}
          >
            {COPY.quiet}
          </FirstPageQuiet>
        }
      />
      <WhatYouNeedDialog open={asking} onClose={() => setAsking(false)} onConnect={onConnect} />
    </>
  )
}
