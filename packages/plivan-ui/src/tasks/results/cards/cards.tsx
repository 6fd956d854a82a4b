import { useMemo } from 'react'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { Markdown } from '../../../kit/text/markdown.tsx'
import type { ResultCard } from '../../../work/results/result-cards.ts'
import { MetaInsights } from '../insights/meta-insights.tsx'
import { RESULTS_COPY } from '../results-copy.ts'
import { adRunTiles, markdownParts, mediaTiles } from './card-tiles.ts'
import { OutGrid, type OutTile } from './out-card.tsx'

const COPY = RESULTS_COPY.card

interface Shown {
  /** The version that the labels of the tiles show. */
  version: number
  onOpen: (media: LightboxMedia) => void
}

/** The result of a run, card by card. */
export const Cards = ({ cards, ...shown }: Shown & { cards: readonly ResultCard[] }) =>
  cards.map((card, place) => <ResultCardView key={place} card={card} {...shown} />)

function ResultCardView({ card, version, onOpen }: Shown & { card: ResultCard }) {
  switch (card.kind) {
    case 'markdown':
      return <MarkdownCard text={card.text} version={version} onOpen={onOpen} />
    case 'images':
    case 'videos': {
      const counted = COPY[card.kind](card.items.length)
      const line = card.caption ? `${card.caption} · ${counted}` : counted
      return <Tiles line={line} tiles={mediaTiles(card, version)} onOpen={onOpen} />
    }
    case 'ad_run': {
      const tiles = adRunTiles(card.result, version)
      return <Tiles line={COPY.adRun(tiles.length)} tiles={tiles} onOpen={onOpen} />
    }
    case 'meta_insights':
      return <MetaInsights result={card.result} />
  }
}

function MarkdownCard({ text, version, onOpen }: Shown & { text: string }) {
  const { prose, tiles } = useMemo(() => markdownParts(text, version), [text, version])
  return (
    <>
      {prose && <Markdown text={prose} size="sm" />}
      <OutGrid tiles={tiles} onOpen={onOpen} />
    </>
  )
}

interface TilesProps extends Pick<Shown, 'onOpen'> {
  line: string
  tiles: readonly OutTile[]
}

const Tiles = ({ line, tiles, onOpen }: TilesProps) => (
  <div className="flex flex-col gap-2">
    <p className="text-12 text-ink-3">{line}</p>
    <OutGrid tiles={tiles} onOpen={onOpen} />
  </div>
)
