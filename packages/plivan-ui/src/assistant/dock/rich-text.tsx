import { Link } from 'react-router'
import type { RichParts } from '../skills/rich-text.ts'

export const RichText = ({ line }: { line: RichParts }) =>
  line.map((part, at) => {
    if (typeof part === 'string') return part
    if ('b' in part) {
      return (
        // Keeps the words of a right-to-left name together, and the text after it in its place.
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
