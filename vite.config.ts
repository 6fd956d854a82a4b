import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig, type EnvironmentOptions, type Plugin } from 'vite'

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** Bundles a Node.js program into one file. Only the key store's package cannot be bundled. */
const nodeProgram = (name: string, input: string): EnvironmentOptions => ({
  consumer: 'server',
  resolve: { noExternal: true, external: ['@napi-rs/keyring'] },
  build: {
    ssr: true,
    target: 'node20',
    outDir: at(`./dist/${name}`),
    emptyOutDir: true,
    copyPublicDir: false,
    rolldownOptions: { input: at(input), output: { entryFileNames: '[name].js' } },
  },
})

/** A script in a single file that the window runs before its page. */
const windowScript = (name: string, input: string): EnvironmentOptions => ({
  consumer: 'client',
  build: {
    target: 'chrome125',
    outDir: at(`./dist/${name}`),
    emptyOutDir: true,
    copyPublicDir: false,
    rolldownOptions: { input: at(input), output: { format: 'iife', entryFileNames: '[name].js' } },
  },
})

/** For a script whose page has no other files: its fonts are inlined as data URLs. */
const withEverythingInside = (options: EnvironmentOptions): EnvironmentOptions => ({
  ...options,
  build: { ...options.build, assetsInlineLimit: Infinity, chunkSizeWarningLimit: 3000 },
})

/** The address of the analytics service, unless the build names another. */
const PANEL_HOST = 'https://us.i.posthog.com'

/** Lets the page connect to the services that its build has keys for, and to no others. */
function admitServices(): Plugin {
  let services = new Set<string>()
  return {
    name: 'admit-services',
    configResolved({ env }) {
      const { ZORVEL_PANEL_KEY, ZORVEL_PANEL_API_HOST, REPLAY_PROJECT_KEY, REPLAY_INGEST_POINT } =
        env
      const addresses = [
        ZORVEL_PANEL_KEY && (ZORVEL_PANEL_API_HOST || PANEL_HOST),
        REPLAY_PROJECT_KEY && REPLAY_INGEST_POINT,
      ]
      services = new Set(addresses.flatMap((address) => (address ? new URL(address).origin : [])))
    },
    transformIndexHtml: (html) =>
      html.replace("connect-src 'self'", ["connect-src 'self'", ...services].join(' ')),
  }
}

const THEME_BOOT = './src/renderer/theme-boot.js'

/** Inlines the script that the first paint waits for, which saves a request. */
function inlineThemeBoot(): Plugin {
  return {
    name: 'inline-theme-boot',
    transformIndexHtml: {
      order: 'pre',
      handler(html) {
        const script = readFileSync(at(THEME_BOOT), 'utf8')
        const hash = createHash('sha256').update(script).digest('base64')
        return html
          .replace('<script src="./theme-boot.js">', () => `<script>${script}`)
          .replace("script-src 'self'", `script-src 'self' 'sha256-${hash}'`)
      },
    },
  }
}

/**
 * Bundles the scripts of a start into two files: the sign-in window with everything that all pages
 * need, and the frame with Home. Otherwise they would be a hundred files, since other pages share
 * their modules.
 */
const FIRST_SCRIPTS = [
  { name: 'start', test: /[\\/](?:main|dot-field|showcase)\.tsx$/, priority: 2 },
  { name: 'home', test: /[\\/]shell[\\/](?:signed-in|platform-home)\.tsx$/, priority: 1 },
]

export default defineConfig({
  root: at('./src/renderer'),
  envDir: at('.'),
  envPrefix: ['ZORVEL_PANEL_', 'REPLAY_', 'META_PIXEL_', 'PLIVAN_RELEASE'],
  plugins: [react({ compiler: true }), tailwindcss(), admitServices(), inlineThemeBoot()],
  builder: {},
  // For the list of licences in a release.
  build: { license: { fileName: 'licences.json' } },
  environments: {
    client: {
      build: {
        outDir: at('./dist/renderer'),
        emptyOutDir: true,
        // React alone is a third of the first script.
        chunkSizeWarningLimit: 800,
        // The page's content security policy refuses fonts in data URLs.
        assetsInlineLimit: (file) => (file.endsWith('.woff2') ? false : undefined),
        rolldownOptions: { output: { codeSplitting: { groups: FIRST_SCRIPTS } } },
      },
    },
    main: nodeProgram('main', './src/main/main.ts'),
    service: nodeProgram('service', './packages/plivan-service/src/main.ts'),
    bridge: windowScript('bridge', './src/bridge/bridge.ts'),
    layer: windowScript('layer', './src/bridge/layer/layer.ts'),
    film: withEverythingInside(
      windowScript('film', './packages/plivan-service/film-page/film-page.ts'),
    ),
  },
})
