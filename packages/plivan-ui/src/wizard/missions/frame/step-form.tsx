import type { ReactNode } from 'react'

interface QuestionProps {
  title: string
  sub?: string | undefined
}

const Question = ({ title, sub }: QuestionProps) => (
  <div>
    <h3 className="text-22 font-medium [overflow-wrap:anywhere]">{title}</h3>
    {sub && <p className="text-14 text-ink-3">{sub}</p>}
  </div>
)

interface StepFormProps extends QuestionProps {
  /** Shown above the question, for example why the step failed. */
  notice?: ReactNode
  /** Stays in view above the buttons, however long the form is. */
  foot?: ReactNode
  children: ReactNode
}

/** A step's question, with the fields that answer it. */
export const StepForm = ({ title, sub, notice, foot, children }: StepFormProps) => (
  <>
    <div className="flex min-h-0 flex-1 fade-while-more [scrollbar-gutter:stable] flex-col gap-5 overflow-y-auto py-6 pr-4 pl-6">
      {notice}
      <Question title={title} sub={sub} />
      {children}
    </div>
    {foot && <div className="px-6 pb-6">{foot}</div>}
  </>
)
