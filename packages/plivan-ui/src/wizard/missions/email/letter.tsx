import { buttonVariants } from '../../../kit/buttons/button.tsx'
import { Art } from '../frame/art.tsx'
import type { EmailDraft } from './email-draft.ts'

/** The email as customers receive it. */
export const Letter = ({ draft: { subject, body, cta, art } }: { draft: EmailDraft }) => (
  <article
    aria-label={subject}
    className="flex flex-col gap-3 rounded-md bg-glass-1 p-5 inset-shadow-edge"
  >
    <h4 className="text-16 font-semibold">{subject}</h4>
    <Art art={art} size="wide" />
    {body.map((paragraph) => (
      <p key={paragraph} className="text-14 text-ink-2">
        {paragraph}
      </p>
    ))}
    <span className={buttonVariants('contrast', 'md', false, 'self-start')}>{cta}</span>
  </article>
)
