interface BoldPart {
  b: string
}

/** Splits a text at its stretches between double asterisks, which are bold. */
export const boldParts = (text: string): (string | BoldPart)[] =>
  text
    .split(/\*\*(.+?)\*\*/s)
    // Every second piece stood between asterisks.
    .map((piece, at) => (at % 2 === 1 ? { b: piece } : piece))
    .filter((part) => part !== '')

/** A name from right to left keeps its words together, and the figure after it in its place. */
export const BoldRichText = ({ text }: { text: string }) =>
  boldParts(text).map((part, at) =>
    typeof part === 'string' ? (
      part
    ) : (
      <strong key={at} dir="auto" className="font-semibold text-ink-1">
        {part.b}
      </strong>
    ),
  )
