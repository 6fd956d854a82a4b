import type { SaidJobs } from '../../orders/job.ts'

type Asked = Pick<SaidJobs, 'isMore' | 'namesMedia' | 'jobs'> & { isNew: boolean }

/** Something that was made, or is planned. */
interface Made {
  product?: string | null | undefined
}

/**
 * Whether words order something beside what was made. "Make the mug brighter" means the video of it that is there, and
 * "one more", "a picture of it" and "the vase" are new.
 */
export const ordersBeside = ({ isNew, isMore, namesMedia, jobs }: Asked, made: readonly Made[]) =>
  isNew &&
  (isMore === true ||
    namesMedia ||
    jobs.some((job) => made.every(({ product }) => product !== job.product)))
