import { useCallback, useMemo, useState } from 'react'
import { watchSizes } from '../../../kit/watch/sizes.ts'
import { layWall, wallColumnCount, wallColumnsOf } from './lay-wall.ts'
import { SHAPE_RATIO, type WallAd } from './wall-ads.ts'

/** Smaller changes are rounding errors and need no new layout. */
const LEAST_CHANGE = 0.5

/** Returns the `ref` for the wall, and its width, which is 0 until it has been measured. */
export function useWallWidth() {
  const [width, setWidth] = useState(0)
  const attach = useCallback((wall: HTMLElement | null) => {
    if (!wall) return
    const measure = () => {
      const { width: next } = wall.getBoundingClientRect()
      setWidth((known) => (Math.abs(next - known) >= LEAST_CHANGE ? next : known))
    }
    measure()
    return watchSizes([wall], measure)
  }, [])
  return [attach, width] as const
}

/** Tiles keep their column unless the number of columns changes. */
export function useWallColumns(width: number, ads: readonly WallAd[]) {
  const count = wallColumnCount(width)
  const ratios = useMemo(() => ads.map(({ shape }) => SHAPE_RATIO[shape]), [ads])
  const columnOf = useMemo(() => wallColumnsOf(ratios, count), [ratios, count])
  return useMemo(() => layWall(ratios, columnOf, count, width), [ratios, columnOf, count, width])
}
