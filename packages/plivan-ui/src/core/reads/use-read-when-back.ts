import { useEffect } from 'react'
import { onServerBack } from '../transport/server-news.ts'

/** Repeats a read that has failed as soon as the server is back, like a press on "Try again". */
export const useReadWhenBack = (hasFailed: boolean, read: () => void) =>
  useEffect(() => (hasFailed ? onServerBack(read) : undefined), [hasFailed, read])
