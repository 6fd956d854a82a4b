import { META_ADS_MANAGER_ORIGIN } from '@plivan/contract/media-host.ts'
import { expect, test } from 'vitest'
import { resolveDesktopConfig } from './config.ts'
import { demoHosts, servedAddress } from './demo-hosts.ts'

test.each([
  ['http://127.0.0.1:4310', 'http://127.0.0.1:4310'],
  ['https://server.example', META_ADS_MANAGER_ORIGIN],
])('with the server %s, Ads Manager opens at %s', (serverUrl, place) => {
  const env = { PLIVAN_SERVER_URL: serverUrl }
  const config = resolveDesktopConfig({ env, packaged: false, version: '1.0', bundled: null })
  const address = `${META_ADS_MANAGER_ORIGIN}/adsmanager`
  expect(servedAddress(address, demoHosts(config))).toBe(`${place}/adsmanager`)
})
