import { Table, Tbody, Td, Th, Thead, Tr } from '../../kit/tables/table.tsx'
import { num } from '../../lib/figures.ts'
import { DATA_COPY } from '../data-copy.ts'
import type { BreakdownTable as Breakdown } from '../figures/breakdown.ts'
import { TableFrame } from './table-frame.tsx'

const [SHARE, ...NUMBERS] = DATA_COPY.breakdown.columns

interface BreakdownTableProps {
  breakdown: Breakdown
  /** Fills the board's card up to its edges. */
  bare?: boolean
}

/** The range's figures by day, by age and gender, or by country. */
export const BreakdownTable = ({ breakdown, bare = false }: BreakdownTableProps) => (
  <TableFrame bare={bare}>
    <Table>
      <Thead>
        <tr>
          <Th className="w-full min-w-36">{breakdown.head}</Th>
          <Th>{SHARE}</Th>
          {NUMBERS.map((title) => (
            <Th key={title} num>
              {title}
            </Th>
          ))}
        </tr>
      </Thead>
      <Tbody>
        {breakdown.rows.map((row) => (
          <Tr key={row.name}>
            <Td className="font-medium whitespace-nowrap">{row.name}</Td>
            <Td>
              <span className="flex items-center gap-3 text-13 tabular-nums">
                <span className="h-1 w-24 shrink-0 overflow-hidden rounded-pill bg-glass-3">
                  <span
                    className="block h-full rounded-pill bg-ink-1"
                    style={{ width: `${row.share}%` }}
                  />
                </span>
                <span className="w-9">{row.share}%</span>
              </span>
            </Td>
            {[
              row.spend,
              num(row.purchases),
              row.roas,
              row.cpa,
              row.cpm,
              row.ctr,
              num(row.carts),
            ].map((text, column) => (
              <Td key={NUMBERS[column]} num>
                {text}
              </Td>
            ))}
          </Tr>
        ))}
      </Tbody>
    </Table>
  </TableFrame>
)
