import type { AttachmentDraft } from './attachment-draft.ts'

/** Why files did not arrive, where their own places are too small to say it. */
export const DraftProblems = ({ drafts }: { drafts: readonly AttachmentDraft[] }) =>
  drafts.map(
    ({ key, error }) =>
      error && (
        <p key={key} role="alert" className="px-1 text-12 text-red-text">
          {error}
        </p>
      ),
  )
