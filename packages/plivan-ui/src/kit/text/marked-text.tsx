export interface MarkedSegment {
  text: string
  /** True for a part that matched the search. */
  hit: boolean
}

export const MarkedText = ({ segments }: { segments: readonly MarkedSegment[] }) =>
  segments.map(({ text, hit }, index) =>
    hit ? (
      <mark key={index} className="rounded-3 bg-blue-tint text-blue-text">
        {text}
      </mark>
    ) : (
      text
    ),
  )
