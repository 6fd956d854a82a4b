import { answer, installServer, refusal } from './stand-in-bridge.ts'

interface DemoService {
  url: string
  signInAs: (accountId: string) => string
  control: (path: string, body?: unknown) => Promise<unknown>
}

// A constant keeps TypeScript from resolving the import: the service needs Node's types, which are
// missing here.
const SERVICE = '../../../plivan-service/src/testing/test-service.ts'

/**
 * Sends the page's requests to a demo service that is started for the test, as a signed-in member
 * of a shop. `onRequest` is called before each request reaches the service, and may delay it.
 */
export async function installDemoService(
  accountId = 'account-paying',
  onRequest: (request: string) => unknown = () => {},
) {
  const { startTestService }: { startTestService: () => Promise<DemoService> } = await import(
    SERVICE
  )
  const service = await startTestService()
  const headers = {
    authorization: `Bearer ${service.signInAs(accountId)}`,
    'content-type': 'application/json',
  }
  installServer(async (request, body) => {
    await onRequest(request)
    const [method = '', path = ''] = request.split(' ')
    const sent = { method, headers, ...(body !== undefined && { body: JSON.stringify(body) }) }
    try {
      const response = await fetch(service.url + path, sent)
      return answer(await response.json(), response.status)
    } catch {
      return refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')
    }
  })
  return service
}
