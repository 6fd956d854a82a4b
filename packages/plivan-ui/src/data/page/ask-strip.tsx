import { AiSummary } from '../ask/ai-summary.tsx'
import { AnswerCard } from '../ask/answer-card.tsx'
import type { AskResult } from '../ask/ask-result.ts'
import { AskRow } from '../ask/ask-row.tsx'
import type { AdsSummary } from '../ask/summary.ts'
import { ThinkingCard } from '../ask/thinking-card.tsx'
import { useAsking } from '../ask/use-asking.ts'
import { useAdsData } from '../entry/ads-data.ts'
import { askedDays, questionInAddress } from '../entry/open-data.ts'
import { ALL_CAMPAIGNS } from '../figures/filters.ts'
import { notifyData } from './notify-data.ts'
import { useAddressAction } from './use-address-action.ts'

interface AskStripProps {
  questions: readonly string[]
  asked: string | null
  summaryOpen: boolean
  summary: AdsSummary
}

/** The field for questions about the numbers, the answer, and the summary. */
export function AskStrip({ questions, asked, summaryOpen, summary }: AskStripProps) {
  const adapter = useAdsData()
  const asking = useAsking(adapter, notifyData)
  const { field, phase } = asking
  useAddressAction('ask', (search) => {
    const days = askedDays(search)
    if (days) {
      adapter.setRange(days.range)
      adapter.setCompare(days.compare)
      // A question from another page is about all campaigns, with the default attribution.
      adapter.setCampaign(ALL_CAMPAIGNS)
      adapter.setAttribution('7d')
    }
    field.current?.focus()
    void asking.ask(questionInAddress(search), { source: 'link' })
  })
  const save = async (result: AskResult) => notifyData(await adapter.saveAnswer(result))

  return (
    <div className="flex flex-col gap-3">
      <AskRow
        field={field}
        value={asking.value}
        onValueChange={asking.setValue}
        placeholder={asking.placeholder}
        questions={questions}
        asked={asked}
        onAsk={(question, suggestion) =>
          void asking.ask(question, {
            source: suggestion === undefined ? 'typed' : 'suggested',
            suggestion,
          })
        }
        summary={{ open: summaryOpen, onToggle: adapter.toggleSummary }}
      />
      {phase.kind === 'thinking' && <ThinkingCard line={phase.line} />}
      {phase.kind === 'answer' && (
        <AnswerCard
          result={phase.result}
          vote={phase.vote}
          onSave={() => void save(phase.result)}
          onFollowUp={() => asking.followUp(phase.result)}
          onVote={(vote) => void asking.vote(phase.result, vote, phase.vote)}
          onClose={asking.close}
        />
      )}
      {summaryOpen && <AiSummary summary={summary} onClose={adapter.toggleSummary} />}
    </div>
  )
}
