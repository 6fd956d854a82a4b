import { Link, useNavigate } from 'react-router'
import { sourceRowShown } from '../../../frame/face.ts'
import { usePlatform } from '../../../frame/use-face.ts'
import { BarList } from '../../../kit/charts/chart-bar-list.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { TileIcon } from '../../../kit/tiles/tile-icon.tsx'
import { currencyCode } from '../../../lib/affixes.ts'
import { cn } from '../../../lib/cn.ts'
import { moneyText, num } from '../../../lib/figures.ts'
import { pressKey } from '../../../lib/press-key.ts'
import { COMPANY_COPY } from '../company-copy.ts'
import type { HomeAnalytics } from '../home-metrics.ts'
import { CardHead, HOME_CARD_CLASS, HomeArt, HomeSectionHead } from '../home-parts.tsx'

const COPY = COMPANY_COPY.numbers

/** Where the sales came from, and which ads and steps led to them. */
export const BehindTheNumbers = ({ analytics }: { analytics: HomeAnalytics }) => (
  <section>
    <HomeSectionHead title={COPY.behind}>
      <span className="text-13 text-ink-3">{analytics.window}</span>
    </HomeSectionHead>
    <div className="grid grid-cols-3 gap-3 @max-[1052px]:grid-cols-2 @max-[812px]:grid-cols-1">
      <SalesSources breakdown={analytics.breakdown} />
      <BestCreatives analytics={analytics} />
      <ReachFunnel analytics={analytics} />
    </div>
  </section>
)

type Breakdown = HomeAnalytics['breakdown']
type Source = Breakdown['marketing'][number]

function SalesSources({ breakdown }: { breakdown: Breakdown }) {
  const platform = usePlatform()
  const { marketing, marketingTotal, other, total, share, currency } = breakdown
  const money = (amount: number) => moneyText(amount, currency)
  return (
    <section className={cn(HOME_CARD_CLASS, 'pb-3')}>
      <CardHead title={COPY.sources} meta={breakdown.window} />
      <table className="mt-1 w-full text-13 tabular-nums [&_td]:h-10 [&_td]:pl-5 [&_td+td]:w-px [&_td+td]:text-right [&_td:last-child]:pr-5 [&_th]:pl-5 [&_th]:text-right [&_th]:text-12 [&_th]:font-normal [&_th]:text-ink-3 [&_th:last-child]:pr-5">
        <thead>
          <tr>
            <td aria-hidden className="h-auto!" />
            <th scope="col">{COPY.sales}</th>
            <th scope="col">{COPY.orders}</th>
          </tr>
        </thead>
        <tbody>
          {marketing
            .filter((row) => sourceRowShown(row, platform))
            .map((row) => (
              <SourceRow key={row.id} row={row} currency={currency} />
            ))}
          <tr className="font-medium shadow-hairline-t">
            <td>{COPY.fromMarketing}</td>
            <td>{money(marketingTotal.sales)}</td>
            <td>{num(marketingTotal.orders)}</td>
          </tr>
          {other.map(({ id, name, sales, orders }) => (
            <tr key={id} className="text-ink-3">
              <td>{name}</td>
              <td>{money(sales)}</td>
              <td>{num(orders)}</td>
            </tr>
          ))}
          <tr className="font-semibold shadow-hairline-t">
            <td className="py-2">
              {COPY.all}
              <span className="block text-12 font-normal text-ink-3">{share}</span>
            </td>
            <td>{money(total.sales)}</td>
            <td>{num(total.orders)}</td>
          </tr>
        </tbody>
      </table>
    </section>
  )
}

function SourceRow({ row, currency }: { row: Source; currency: string }) {
  const navigate = useNavigate()
  const { name, ico, route, dash, sales, orders, currency: own } = row
  const amount = own ? `${moneyText(sales, own)} ${currencyCode(own)}` : moneyText(sales, currency)
  const label = (
    <span className="flex min-w-0 items-center gap-2.5">
      <TileIcon size={28}>{ico && <Icon name={ico} />}</TileIcon>
      <span className="min-w-0">{name}</span>
    </span>
  )
  return (
    <tr className={cn('relative', !route && 'text-ink-3')}>
      <td>
        {route ? (
          <Link
            to={route}
            title={COPY.open(name)}
            onKeyDown={pressKey(() => void navigate(route))}
            className="block rounded-sm after:absolute after:inset-0 hover:text-blue-text"
          >
            {label}
          </Link>
        ) : (
          label
        )}
      </td>
      <td>{dash ? '-' : amount}</td>
      <td>{dash ? '-' : num(orders)}</td>
    </tr>
  )
}

function BestCreatives({ analytics }: { analytics: HomeAnalytics }) {
  const navigate = useNavigate()
  return (
    <section className={HOME_CARD_CLASS}>
      <CardHead title={COPY.creatives} meta={analytics.creativesWindow} />
      {analytics.creatives.length === 0 ? (
        <p className="px-5 pt-3 pb-5 text-13 text-ink-3">{COPY.noCreatives}</p>
      ) : (
        <BarList
          track="free"
          className="px-5 pt-2"
          rows={analytics.creatives.map((creative) => ({
            id: creative.id,
            leading: <HomeArt art={creative.art} src={creative.image} size="bar" />,
            label: creative.title,
            value: creative.orders,
            sub: creative.sub,
            share: creative.width,
            title: creative.hint,
            onSelect: () => void navigate(creative.route),
          }))}
        />
      )}
    </section>
  )
}

const ReachFunnel = ({ analytics }: { analytics: HomeAnalytics }) => (
  <section className={HOME_CARD_CLASS}>
    <CardHead title={COPY.funnel} meta={analytics.window} />
    <BarList
      track="glass"
      className="px-5 pt-2"
      rows={analytics.funnel.map(({ label, text, share, width, hint }) => ({
        id: label,
        label,
        value: text,
        sub: share,
        share: width,
        title: hint,
      }))}
    />
  </section>
)
