import { useEffect, useState } from 'react'
import { api } from '../core/api/api.ts'
import { SHELL_COPY } from './shell-copy.ts'

const UNREAD = { name: SHELL_COPY.product, loaded: false }

/** Reads the organisation's name. The product's name stands in for a missing one. */
export function useOrganization() {
  const [organization, setOrganization] = useState(UNREAD)

  useEffect(() => {
    const wait = new AbortController()
    const settle = (name = '') => {
      if (!wait.signal.aborted) {
        setOrganization({ name: name.trim() || SHELL_COPY.product, loaded: true })
      }
    }
    api.organization(wait.signal).then(
      ({ name }) => settle(name),
      () => settle(),
    )
    return () => wait.abort()
  }, [])

  return organization
}
