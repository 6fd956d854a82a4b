import { Badge } from '../../kit/look/badge.tsx'

interface SaleDoorTagProps {
  tag: string | null
  tone?: 'blue' | 'neutral'
}

/** The sale's tag, shown after the label of a button that leads to the plans. */
export const SaleDoorTag = ({ tag, tone = 'blue' }: SaleDoorTagProps) =>
  tag && (
    <>
      {' '}
      <Badge tone={tone}>{tag}</Badge>
    </>
  )
