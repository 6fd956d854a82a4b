import type { HTMLAttributes, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

/** Attributes that every chart accepts, whichever element it renders. */
export type ChartAttributes = Omit<HTMLAttributes<Element>, 'children'>

export type DrawingProps = ChartAttributes & { width?: number; height?: number; ariaLabel?: string }

type FrameProps = DrawingProps & { width: number; height: number; children: ReactNode }

/** An SVG as wide as its container and `height` high. The drawing keeps its proportions. */
export const Drawing = ({ width, height, ariaLabel, className, ...rest }: FrameProps) => (
  <svg
    role="img"
    aria-label={ariaLabel}
    viewBox={`0 0 ${width} ${height}`}
    height={height}
    // The labels of the first and last value may extend beyond the edges.
    className={cn('w-full overflow-visible text-11 tabular-nums', className)}
    {...rest}
  />
)

export const BaseLine = ({ y, width }: { y: number; width: number }) => (
  <line
    x1={0}
    x2={width}
    y1={y + 0.5}
    y2={y + 0.5}
    shapeRendering="crispEdges"
    className="stroke-line-2"
  />
)
