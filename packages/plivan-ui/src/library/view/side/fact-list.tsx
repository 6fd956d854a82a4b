import { Fact, Facts } from '../../../kit/layout/facts.tsx'
import type { ItemFact } from './item-facts.ts'

export const FactList = ({ facts }: { facts: readonly ItemFact[] }) =>
  facts.length > 0 && (
    <Facts stacked className="grid-cols-[4fr_3fr]">
      {facts.map(({ label, value, wide = false }) => (
        <Fact key={label} label={label} className={wide ? 'col-span-2' : undefined}>
          <span className={wide ? 'wrap-anywhere' : 'block truncate'} title={value}>
            {value}
          </span>
        </Fact>
      ))}
    </Facts>
  )
