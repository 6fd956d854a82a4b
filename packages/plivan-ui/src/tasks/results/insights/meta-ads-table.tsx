import type { ComponentProps } from 'react'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { CellMain, Table, Tbody, Td, Th, Thead, Tr } from '../../../kit/tables/table.tsx'
import { INSIGHTS_COPY as COPY } from './insights-copy.ts'
import type { MetaAdRow } from './meta-ads.ts'
import { formatMetric, metricLabel } from './metrics.ts'

interface MetaAdsTableProps {
  rows: readonly MetaAdRow[]
  /** The figures to show, in their order. */
  columns: readonly string[]
  currency: string | null
}

export const MetaAdsTable = ({ rows, columns, currency }: MetaAdsTableProps) => (
  // Many figures need more room than a chat has, so the table scrolls by itself.
  <div className="overflow-x-auto rounded-14 bg-bg-3 shadow-card">
    <Table
      aria-label={COPY.table}
      className="text-12 [&_td]:px-1.5 [&_td:first-child]:pl-4 [&_td:last-child]:pr-4 [&_th]:h-11 [&_th]:px-1.5 [&_th]:whitespace-normal [&_th:first-child]:pl-4 [&_th:last-child]:pr-4"
    >
      <Thead>
        <Tr>
          <Th>{COPY.rank}</Th>
          <Th>{COPY.ad}</Th>
          <Th>{COPY.media}</Th>
          {columns.map((name) => (
            <Th key={name} num>
              {metricLabel(name, currency)}
            </Th>
          ))}
        </Tr>
      </Thead>
      <Tbody>
        {rows.map((row, place) => (
          <Tr key={`${place}-${row.adId}`}>
            <Td tone="muted" className="tabular-nums">
              {row.rank}
            </Td>
            <Td>
              <AdCell row={row} />
            </Td>
            <Td>
              <CellMain
                title={<Word text={row.media} />}
                sub={row.status && <Word text={row.status} />}
              />
            </Td>
            {columns.map((name) => (
              <Td key={name} num>
                {formatMetric(name, row.metrics[name] ?? null)}
              </Td>
            ))}
          </Tr>
        ))}
      </Tbody>
    </Table>
  </div>
)

/** The service writes "video" and "ACTIVE". */
const Word = ({ text }: { text: string }) => (
  <span className="inline-block font-normal first-letter:uppercase">
    {text.replaceAll('_', ' ').toLowerCase()}
  </span>
)

function AdCell({ row }: { row: MetaAdRow }) {
  const { name, campaign, adset, permalink, instagramPermalink } = row
  const place = [campaign, adset].filter(Boolean).join(' · ')
  const links = [
    { href: permalink, words: COPY.openPermalink },
    { href: instagramPermalink, words: COPY.openInstagram },
  ]
  return (
    <div className="flex min-w-44 items-center gap-3">
      <AdPicture row={row} />
      <CellMain
        title={name}
        sub={
          <>
            <span className="block">{place}</span>
            {links.some(({ href }) => href) && (
              <span className="flex gap-3">
                {links.map(
                  ({ href, words }) =>
                    href && (
                      <AdLink key={words} href={href}>
                        {words}
                      </AdLink>
                    ),
                )}
              </span>
            )}
          </>
        }
      />
    </div>
  )
}

function AdPicture({ row }: { row: MetaAdRow }) {
  const { name, thumbnailUrl, imageUrl, permalink } = row
  const src = thumbnailUrl ?? imageUrl
  const target = imageUrl ?? permalink ?? thumbnailUrl
  if (!src || !target) return null
  return (
    <AdLink href={target} title={COPY.openThumbnail(name)} className="shrink-0">
      <CdnImg src={src} alt="" drawn={48} className="size-12 rounded-6 bg-glass-2 object-contain" />
    </AdLink>
  )
}

const AdLink = ({ children, ...rest }: ComponentProps<'a'>) => (
  <a
    target="_blank"
    rel="noopener noreferrer"
    className="font-medium text-blue-text hover:underline"
    {...rest}
  >
    {children}
  </a>
)
