import { type ComponentProps, Fragment } from 'react'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { CellMain, Table, Tbody, Td, Th, Thead, Tr } from '../../../kit/tables/table.tsx'
import { cn } from '../../../lib/cn.ts'
import { INSIGHTS_COPY as COPY } from './insights-copy.ts'
import type { MetaAdRow } from './meta-ads.ts'
import { formatMetric, metricLabel } from './metrics.ts'

interface MetaAdsTableProps {
  rows: readonly MetaAdRow[]
  /** The figures to show, in their order. */
  columns: readonly string[]
  /** The figure by which the ads are ranked. */
  ranking: string | null
  currency: string | null
}

/** Pins cells while the other columns scroll. Their background hides the figures beneath them. */
const STAYS =
  'sticky z-1 bg-bg-3 bg-linear-to-r [tr:hover>td&]:from-glass-1 [tr:hover>td&]:to-glass-1'

export const MetaAdsTable = ({ rows, columns, ranking, currency }: MetaAdsTableProps) => (
  <div className="overflow-x-auto">
    <Table
      aria-label={COPY.table}
      className="text-12 [&_td]:px-1.25 [&_td]:py-1.25 [&_th]:h-11 [&_th]:px-1.25 [&_th]:whitespace-normal [&_tr>*:first-child]:pl-5 [&_tr>*:last-child]:pr-4"
    >
      <Thead>
        <Tr>
          <Th className={cn(STAYS, 'left-0')}>{COPY.rank}</Th>
          <Th className={cn(STAYS, 'left-10 w-full')}>{COPY.ad}</Th>
          <Th>{COPY.media}</Th>
          {columns.map((name) => (
            <Th key={name} num>
              {onTwoLines(metricLabel(name, currency))}
            </Th>
          ))}
        </Tr>
      </Thead>
      <Tbody>
        {rows.map((row, place) => (
          <Tr key={`${place}-${row.adId}`}>
            <Td tone="muted" className={cn(STAYS, 'left-0 min-w-10 tabular-nums')}>
              {row.rank}
            </Td>
            <Td className={cn(STAYS, 'left-10')}>
              <AdCell row={row} />
            </Td>
            <Td>
              <CellMain
                title={<Word text={row.media} />}
                sub={row.status && <Word text={row.status} />}
              />
            </Td>
            {columns.map((name) => (
              <Td
                key={name}
                num
                className={name === ranking ? 'text-13 font-semibold text-ink-1' : 'text-ink-2'}
              >
                {formatMetric(name, row.metrics[name] ?? null, currency)}
              </Td>
            ))}
          </Tr>
        ))}
      </Tbody>
    </Table>
  </div>
)

/** Keeps the last two words of a longer label together: "Cost per" over "purchase ($)". */
const onTwoLines = (label: string) => label.replace(/(?<= .*) (?=\S+$)/, '\u00A0')

/** The service sends words in different cases, such as "video" and "ACTIVE". */
const Word = ({ text }: { text: string }) => (
  <span className="inline-block font-normal first-letter:uppercase">
    {text.replaceAll('_', ' ').toLowerCase()}
  </span>
)

function AdCell({ row }: { row: MetaAdRow }) {
  const { name, campaign, adset, permalink, instagramPermalink } = row
  const places = [campaign, adset].filter(Boolean)
  const links = [
    { href: permalink, words: COPY.openPermalink },
    { href: instagramPermalink, words: COPY.openInstagram },
  ]
  return (
    <div className="flex min-w-37.5 items-center gap-2">
      <AdPicture row={row} />
      <CellMain
        title={name}
        sub={
          <>
            {places.map((place, at) => (
              <Fragment key={at}>
                {at > 0 && ' '}
                {/* A campaign or ad set moves to the next line as a whole when both do not fit
                    side by side. */}
                <span className="inline-block">
                  {at + 1 < places.length ? `${place} ·` : place}
                </span>
              </Fragment>
            ))}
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
      <WholePicture src={src} />
    </AdLink>
  )
}

/** Shows the whole picture. A blurred copy fills the space around it. */
const WholePicture = ({ src }: { src: string }) => (
  <span className="relative block size-12 overflow-hidden rounded-6 bg-glass-2">
    <CdnImg
      src={src}
      alt=""
      drawn={48}
      className="absolute inset-0 size-full scale-125 object-cover opacity-70 blur-xs"
    />
    <CdnImg src={src} alt="" drawn={48} className="relative size-full object-contain" />
  </span>
)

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
