import type { ErrorCode, ErrorEnvelope } from '@plivan/contract/error-codes.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { HTTPException } from 'hono/http-exception'

type Status = ConstructorParameters<typeof HTTPException>[0]

const STATUSES: Partial<Record<ErrorCode, Status>> = {
  UNAUTHENTICATED: 401,
  PLAN_REQUIRED: 402,
  FORBIDDEN: 403,
  NOT_FOUND: 404,
  REVISION_CONFLICT: 409,
  DUPLICATE: 409,
  CONFLICT: 409,
  WORK_EMAIL_PROOF_REQUIRED: 409,
  COMPANY_EXISTS: 409,
  NO_COMPANY_FOR_DOMAIN: 409,
  PLATFORM_LOCKED: 409,
  SEAT_LIMIT_REACHED: 409,
  EMAIL_TAKEN: 409,
  ACCOUNT_OWNS_COMPANY: 409,
  WORK_EMAIL_EXPIRED: 410,
  EMAIL_CHANGE_EXPIRED: 410,
  PAYLOAD_TOO_LARGE: 413,
  RATE_LIMITED: 429,
  INTERNAL: 500,
  UPSTREAM_REJECTED: 502,
  UPSTREAM_UNAVAILABLE: 503,
}

export const failure = (code: ErrorCode, message: string, details?: JsonObject) => {
  const envelope: ErrorEnvelope = { error: { code, message, ...(details && { details }) } }
  return Response.json(envelope, { status: STATUSES[code] ?? 400 })
}

/** Ends a call with an error code and a sentence that the operator can read. */
export function refuse(code: ErrorCode, message: string, details?: JsonObject): never {
  throw new HTTPException(STATUSES[code] ?? 400, { message, res: failure(code, message, details) })
}

/** Refuses a change that is based on an outdated revision. */
export function expectRevision(record: { revision: number }, asked: number) {
  if (record.revision !== asked) {
    refuse(
      'REVISION_CONFLICT',
      'Somebody changed this meanwhile. Look again, then try once more.',
      {
        revision: record.revision,
      },
    )
  }
}
