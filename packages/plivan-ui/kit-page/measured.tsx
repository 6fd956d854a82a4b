import type { ComponentType } from 'react'
import { TooltipProvider } from '../src/kit/layers/tooltip.tsx'
import { PageInner } from '../src/kit/layout/page-frame.tsx'
import { CampaignTable } from './campaign-table.tsx'
import { manyCampaigns } from './campaigns.ts'
import { ManyTiles } from './many-tiles.tsx'

const ROWS = manyCampaigns(5000)

/** Long lists, each alone on a page like those of the application. `npm run bench` scrolls them. */
const LISTS: Record<string, ComponentType> = {
  table: () => <CampaignTable campaigns={ROWS} />,
  tiles: () => <ManyTiles count={10_000} />,
}

export function Measured({ name }: { name: string }) {
  const List = LISTS[name]
  return (
    <TooltipProvider>
      <main className="h-screen overflow-y-auto bg-bg-2">
        <PageInner width="wide">
          <h1 className="mb-6 text-24 font-semibold">Long list</h1>
          {List && <List />}
        </PageInner>
      </main>
    </TooltipProvider>
  )
}
