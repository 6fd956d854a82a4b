import { useEffect, useEffectEvent } from 'react'
import { useNavigate, useSearchParams } from 'react-router'
import { track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useComposeStore } from '../entry/compose-store.ts'
import { recreateTemplate } from '../entry/recreate-template.ts'
import { CHAT_COPY } from './chats-copy.ts'
import { leaveFirstPage } from './first-page.ts'

/** Puts the template named in the address into the message box. Other pages link to it this way. */
export function useRecreateAddress() {
  const navigate = useNavigate()
  const [query] = useSearchParams()
  const id = query.get('recreate')

  const start = useEffectEvent(async (templateId: string) => {
    // Drops the template from the address, so that going back does not start it again.
    void navigate(ROUTES.tasks, { replace: true })
    // The message box must exist before it can take the focus.
    leaveFirstPage()
    const templates = await import('../../home/entry/templates.ts')
    const template = templates.templateById(templateId)
    if (!template) return
    useUiStore.getState().forgetChat()
    void recreateTemplate(templates.recreateOf(template))
    useComposeStore.getState().requestFocus()
    track('recreate_started', templates.templateRecreateStarted(template, 'chats'))
    toast.success(CHAT_COPY.examples.added)
  })
  useEffect(() => {
    if (id) void start(id)
  }, [id])
}
