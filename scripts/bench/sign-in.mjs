export const ACCOUNT = { email: 'paying@mail.example', password: 'fern-and-ember' }

/** Signs in to the demo service without the application, and returns the session's token. */
export async function signIn(url) {
  const post = async (path, body) => {
    const headers = { 'content-type': 'application/json' }
    const init = { method: 'POST', headers, body: JSON.stringify(body) }
    return (await fetch(url + path, init)).json()
  }
  const { data } = await post('/graphql', {
    query: '{ loginWithPassword }',
    variables: { input: ACCOUNT },
  })
  const upstreamToken = data.loginWithPassword.token
  return (await post('/auth/desktop/session', { upstreamToken })).sessionToken
}
