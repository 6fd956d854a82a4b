import { Avatar } from '../../kit/look/avatar.tsx'
import { FlowArt } from '../canvas/flow-art.tsx'
import type { ArtName } from '../records/art-names.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useSite } from '../state/site.ts'

const COPY = RETARGETING_COPY.side.email

interface LetterPaperProps {
  title: string
  body: readonly string[]
  cta: string
  art: ArtName
}

/** An email as recipients see it, on a light background in both themes. */
export function LetterPaper({ title, body, cta, art }: LetterPaperProps) {
  const { shop, logoUrl } = useSite()
  return (
    <article className="shrink-0 overflow-hidden rounded-md bg-[#faf9f5] text-[#24262d] shadow-edge-strong">
      <header className="flex items-center gap-2.5 px-4 py-3">
        <Avatar size="md" name={shop} src={logoUrl ?? undefined} className="size-8 text-11" />
        <div className="min-w-0">
          <p className="truncate text-12 text-[#62656f]">{shop}</p>
          <p dir="auto" className="text-14 font-semibold wrap-break-word">
            {title}
          </p>
        </div>
      </header>
      <FlowArt art={art} size="wide" />
      {/* The first words set the text direction of the whole letter. Each paragraph may have its
          own. */}
      <div dir="auto" className="flex flex-col gap-2.5 px-4 py-4 text-13 leading-[1.5]">
        {body.map((paragraph, at) => (
          <p key={at} className="wrap-break-word whitespace-pre-line [unicode-bidi:plaintext]">
            {paragraph}
          </p>
        ))}
        {cta && (
          // Looks like the message's button, but does nothing in the preview.
          <span
            dir="auto"
            className="mt-1 w-fit max-w-full truncate rounded-sm bg-[#24342c] px-4 py-2 font-semibold text-white"
          >
            {cta}
          </span>
        )}
        <span className="mt-2 text-11 text-[#62656f] underline">{COPY.leave}</span>
      </div>
    </article>
  )
}
