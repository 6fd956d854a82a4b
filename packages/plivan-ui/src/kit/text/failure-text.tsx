import { TICKET_COPY } from '../copy/ticket-copy.ts'
import { Icon } from '../look/icon.tsx'
import { ClampedMarkdown, ClampedText } from './clamped-text.tsx'
import { foldIssues, splitFailure } from './failure-parts.ts'

type FailureTextProps = { text: string; lines?: number; markdown?: boolean }

/** Says in one sentence what went wrong, and shows the details on request. */
export function FailureText({ text, lines = 2, markdown = false }: FailureTextProps) {
  const { summary, issues, details } = splitFailure(text)
  // A single issue is already shown as the summary.
  const listed = issues.length > 1 ? issues : []
  const { allIssues, details: detailsLabel, at } = TICKET_COPY.failure
  return (
    <div data-slot="failure-text" className="flex min-w-0 flex-col gap-2">
      {markdown ? (
        <ClampedMarkdown text={summary} size="sm" lines={lines === 2 ? 3 : 6} />
      ) : (
        <ClampedText text={summary} lines={lines} />
      )}
      {(listed.length > 0 || details) && (
        <details className="group min-w-0 text-13">
          <summary className="inline-flex cursor-pointer list-none items-center gap-1 rounded-4 font-medium text-ink-3 hover:text-ink-1">
            <Icon
              name="chevron-right"
              size={12}
              className="group-open:rotate-90 motion-safe:transition-transform"
            />
            {listed.length > 0 ? allIssues(listed.length) : detailsLabel}
          </summary>
          <div className="mt-2 flex flex-col gap-2.5">
            {listed.length > 0 && (
              <ul className="flex flex-col gap-2">
                {foldIssues(listed).map(({ paths, words }) => (
                  <li key={words}>
                    {words}
                    <div className="font-mono text-11 text-ink-3">{at(paths.join(', '))}</div>
                  </li>
                ))}
              </ul>
            )}
            {details && (
              <pre
                // Lets the keyboard scroll the details.
                // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
                tabIndex={0}
                className="max-h-48 overflow-auto rounded-sm bg-glass-1 p-3 font-mono text-11 wrap-anywhere whitespace-pre-wrap text-ink-2"
              >
                {details}
              </pre>
            )}
          </div>
        </details>
      )}
    </div>
  )
}
