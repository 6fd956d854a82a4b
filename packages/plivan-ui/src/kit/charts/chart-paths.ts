/** The value is null or undefined where there is no data. */
export type ChartPoint = readonly [x: number, value: number | null | undefined]
type SolidPoint = readonly [x: number, value: number]
type Scale = (value: number) => number

export const solidPoints = (points: readonly ChartPoint[]): SolidPoint[] =>
  points.flatMap(([x, value]) => (value == null ? [] : [[x, value] as const]))

/** The line through the points that have a value. */
export const linePath = (points: readonly ChartPoint[], X: Scale, Y: Scale) =>
  solidPoints(points)
    .map(([x, value], index) => `${index ? 'L' : 'M'}${coordinate(X(x))} ${coordinate(Y(value))}`)
    .join(' ')

/** The outline of the area between the line and the base. */
export function areaPath(points: readonly ChartPoint[], X: Scale, Y: Scale) {
  const solid = solidPoints(points)
  const [first, last] = [solid[0], solid.at(-1)]
  if (!first || !last || solid.length < 2) return ''
  const corner = ([x]: SolidPoint) => `L${coordinate(X(x))} ${coordinate(Y(0))}`
  return `${linePath(solid, X, Y)} ${corner(last)} ${corner(first)} Z`
}

const coordinate = (value: number) => Number(value.toFixed(1))
