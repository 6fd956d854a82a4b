import { useProducts } from '../../brands/entry/use-products.ts'
import { useCampaigns } from '../../campaigns/entry/campaigns.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { ASSISTANT_COPY as COPY } from '../assistant-copy.ts'
import { campaignsOf } from '../conversation/assistant-state.ts'
import type { Origin } from '../conversation/send-message.ts'
import { assistantSuggestionsOf } from '../skills/suggestions.ts'

/** Greets the operator and suggests first questions. */
export function AssistantEmpty({ onSend }: { onSend: (text: string, origin: Origin) => void }) {
  const firstName = usePlivan(({ session }) => session?.user.name?.trim().split(/\s+/)[0] ?? '')
  const { products } = useProducts()
  const suggestions = assistantSuggestionsOf(products, campaignsOf(useCampaigns()))
  return (
    <div className="flex min-h-0 flex-1 flex-col overflow-y-auto px-4 pb-2">
      <div className="mt-auto pt-6">
        <h3 className="text-22 font-semibold text-balance wrap-anywhere">
          {COPY.greeting(firstName)}
        </h3>
        <p className="mt-1 text-14 text-ink-3">{COPY.emptyText}</p>
        <div className="-mx-2.5 mt-4 flex flex-col">
          {suggestions.map(({ text, kind, icon }) => (
            <button
              key={text}
              type="button"
              onClick={() => onSend(text, { source: 'suggestion', suggestionKind: kind })}
              className="flex min-h-11 items-center gap-3 rounded-sm px-2.5 py-2 text-left text-14 text-ink-1 -outline-offset-2 transition-colors duration-micro hover:bg-glass-1"
            >
              <Icon name={icon} className="text-ink-3" />
              <span className="line-clamp-2 min-w-0">{text}</span>
            </button>
          ))}
        </div>
      </div>
    </div>
  )
}
