import type { AttachmentDraft } from './attachment-draft.ts'

/** Says why uploads failed, for places where the thumbnails are too small to show it. */
export const DraftProblems = ({ drafts }: { drafts: readonly AttachmentDraft[] }) =>
  drafts.map(
    ({ key, error }) =>
      error && (
        <p key={key} role="alert" className="px-1 text-12 text-red-text">
          {error}
        </p>
      ),
  )
