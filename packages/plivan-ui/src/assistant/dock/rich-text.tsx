import { Link } from 'react-router'
import type { RichParts } from '../skills/rich-text.ts'

export const RichText = ({ line }: { line: RichParts }) =>
  line.map((part, at) => {
    if (typeof part === 'string') return part
    if ('b' in part) {
      return (
        // Keeps a right-to-left name from reordering the text after it.
        <b key={at} dir="auto" className="font-semibold">
          {part.b}
        </b>
      )
    }
    return (
      <Link key={at} to={part.route} className="font-medium text-blue-text hover:underline">
        {part.link}
      </Link>
    )
  })
