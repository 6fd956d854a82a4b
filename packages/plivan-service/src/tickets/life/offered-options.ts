import type { TicketFile } from '../ticket-file.ts'

/**
 * All options that a chat's questions have offered. A picked option does not count as the
 * operator's own words.
 */
export const offeredOptions = ({ messages }: Pick<TicketFile, 'messages'>) =>
  messages
    .flatMap(({ question }) => [
      ...(question?.options ?? []),
      ...(question?.questions ?? []).flatMap(({ options }) => options),
    ])
    .map(({ label }) => label)
