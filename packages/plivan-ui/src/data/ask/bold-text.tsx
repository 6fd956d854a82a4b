interface BoldPart {
  b: string
}

/** Splits a text into plain and bold parts. Double asterisks mark the bold ones. */
export const boldParts = (text: string): (string | BoldPart)[] =>
  text
    .split(/\*\*(.+?)\*\*/s)
    // The pieces at odd indexes were between asterisks.
    .map((piece, at) => (at % 2 === 1 ? { b: piece } : piece))
    .filter((part) => part !== '')

/** `dir` isolates a right-to-left name, so that its words and the figure after it keep their order. */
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
