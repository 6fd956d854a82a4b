import { refuse } from '../../http/refuse.ts'
import type { Call, Service } from '../../module.ts'
import { hasLostAccess } from './meta-link.ts'

/** Returns the organisation's access to Meta. Refuses the call if it is missing or has expired. */
export function expectLink({ store, now }: Service, { organization }: Pick<Call, 'organization'>) {
  const link = store.get('metaLinks', organization.id)
  if (!link) return refuse('CONFLICT', 'Meta is not connected.')
  if (hasLostAccess(link, now())) {
    refuse('META_TOKEN_REJECTED', 'Meta no longer accepts our access. Connect Meta again.')
  }
  return link
}
