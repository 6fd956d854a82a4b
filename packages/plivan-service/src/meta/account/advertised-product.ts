import { z } from 'zod'
import type { StoredItem } from '../../library/stored-item.ts'
import { slotId } from '../../state/state-slots.ts'
import type { Store } from '../../store/store.ts'
import type { Creative } from './account-change.ts'

/** Returns the slug of the product in an ad's video or picture, if that is from the Library. */
export const shownProduct = ({ url }: Pick<Creative, 'url'>, items: readonly StoredItem[]) =>
  items.find((item) => item.url === url || item.versions.some((version) => version.url === url))
    ?.product

const GroupsSchema = z.object({
  groups: z.object({
    items: z.array(
      z.object({
        productId: z.string(),
        campaignIds: z.array(z.string()),
        archived: z.boolean().optional(),
      }),
    ),
  }),
})

/** Returns the groups in which the pages arrange an organisation's campaigns. */
export const campaignGroups = (store: Store, organizationId: string) =>
  GroupsSchema.safeParse(store.get('stateSlots', slotId(organizationId, 'campaigns'))?.value).data
    ?.groups.items ?? []
