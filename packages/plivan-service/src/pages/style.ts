import { raw } from 'hono/html'

/** The application's colours and shapes, light or dark to match the system. */
export const STYLE = raw(`
@font-face { font-family: Inter; src: url(/art/inter.woff2) format('woff2'); font-weight: 100 900; }
:root {
  color-scheme: light dark;
  --window: light-dark(#f4f5f7, #0a0a0a); --sheet: light-dark(#fff, #1c1c20);
  --ink-1: light-dark(#15161b, #f4f4f6); --ink-2: light-dark(#41434d, #c3c3cb);
  --ink-3: light-dark(#5b5e69, #a7a7b1); --ink-4: light-dark(#686b76, #92929c);
  --line: light-dark(rgb(17 19 32 / 11%), rgb(255 255 255 / 10%));
  --glass-1: light-dark(rgb(17 19 32 / 3.5%), rgb(255 255 255 / 4%));
  --glass-2: light-dark(rgb(17 19 32 / 6%), rgb(255 255 255 / 7.5%));
  --field: light-dark(#fff, rgb(255 255 255 / 4%));
  --accent: light-dark(#2a63e0, #2f6bea); --accent-hover: light-dark(#2257ca, #2a5fd3);
  --focus: light-dark(#2f6bea, #7fabff); --link: light-dark(#1f55c4, #8db4ff);
  --red: light-dark(#b02a2f, #ff9f97); --green: light-dark(#0b6b40, #7fd6a4);
  --shadow: light-dark(0 10px 30px rgb(17 19 32 / 10%), 0 8px 28px rgb(0 0 0 / 42%));
  --pane: light-dark(#e9edfa, #1a2038);
}
* { box-sizing: border-box; margin: 0; }
body {
  min-height: 100vh; padding: 48px 24px; background: var(--window); color: var(--ink-1);
  font: 400 14px/20px Inter, system-ui, sans-serif; letter-spacing: -.006em;
  -webkit-font-smoothing: antialiased;
}
body::before, body::after { content: ''; position: fixed; inset: 0; z-index: -1; }
body::before { background: radial-gradient(50% 40% at 50% 0, rgb(74 134 247 / 20%), transparent); }
body::after {
  background: radial-gradient(circle, rgb(74 134 247 / 70%) 1px, transparent 1.4px) 0 0 / 15px 7px;
  mask: radial-gradient(70% 90%, transparent 40%, #000) intersect,
    repeating-linear-gradient(152deg, transparent, #000 60px, transparent 130px);
}
a { color: var(--link); text-underline-offset: 3px; text-decoration: none; }
a:hover { text-decoration: underline; }
h1 { font-size: 24px; line-height: 30px; font-weight: 600; letter-spacing: -.014em; text-wrap: balance; }
.lead { margin-top: 6px; color: var(--ink-2); font-size: 15px; line-height: 22px; text-wrap: pretty; }
.quiet { color: var(--ink-3); font-size: 12px; line-height: 16px; }
.error { margin-top: 12px; color: var(--red); font-size: 13px; }
.mark { display: block; width: 32px; height: 32px; margin-bottom: 26px; }
.card {
  margin: max(0px, calc(50vh - 360px)) auto 0; border-radius: 20px; background: var(--sheet);
  box-shadow: 0 0 0 1px var(--line), var(--shadow);
}
.card.narrow { max-width: 480px; margin-top: max(0px, calc(50vh - 240px)); padding: 40px; }
.card.wide { max-width: 960px; display: grid; grid-template-columns: 1fr 1fr; padding: 8px; }
.card.wide > main { padding: 32px 36px; min-height: 624px; display: flex; flex-direction: column; }
.pane {
  border-radius: 12px; padding: 40px 32px; background: var(--pane); display: flex;
  flex-direction: column; justify-content: space-between; gap: 32px;
  background: linear-gradient(170deg, light-dark(#dfe8fb, #1d2a4d), light-dark(#e9edfa, #1a2038) 50%, light-dark(#efe6f6, #251f3b));
}
.pane h2 { font-size: 20px; line-height: 28px; font-weight: 600; letter-spacing: -.013em; }
.pane .media { display: flex; align-items: center; justify-content: center; gap: 20px; flex: 1; }
.pane img, .pane video { display: block; border-radius: 14px; box-shadow: 0 10px 30px rgb(0 0 0 / 28%); object-fit: cover; }
.pane img { width: 112px; aspect-ratio: 1; } .pane video { width: 176px; aspect-ratio: 9 / 16; }
form { margin-top: 20px; }
label { display: block; margin: 16px 0 6px; font-size: 13px; font-weight: 500; color: var(--ink-2); }
input, select {
  width: 100%; height: 44px; padding: 0 14px; border: 0; border-radius: 10px; outline: 0;
  background: var(--field); color: inherit; font: inherit; font-size: 15px; box-shadow: inset 0 0 0 1px var(--line);
}
input::placeholder { color: var(--ink-4); }
input:focus, select:focus { box-shadow: inset 0 0 0 1.5px var(--focus), 0 0 0 4px rgb(74 134 247 / 15%); }
input.code { font-size: 24px; font-weight: 600; letter-spacing: .3em; text-align: center; font-variant-numeric: tabular-nums; }
button, .button {
  display: inline-flex; align-items: center; justify-content: center; height: 44px; padding: 0 20px;
  border: 0; border-radius: 10px; background: var(--accent); color: #fff; font: inherit; font-weight: 600;
  cursor: pointer; transition: background .15s;
}
button:hover, .button:hover { background: var(--accent-hover); text-decoration: none; }
:focus-visible:not(input) { outline: 2px solid var(--focus); outline-offset: 2px; }
button.main { width: 100%; margin-top: 20px; }
button.plain { height: auto; padding: 0; background: none; color: var(--link); font-weight: 500; }
.accounts { display: grid; gap: 6px; }
.accounts button {
  height: auto; padding: 10px 12px; gap: 12px; justify-content: flex-start; text-align: left;
  background: var(--glass-1); color: inherit; font-weight: 400; box-shadow: inset 0 0 0 1px var(--line);
}
.accounts button:hover { background: var(--glass-2); }
.accounts b { font-weight: 500; }
.face {
  flex: none; display: grid; place-items: center; width: 34px; height: 34px; border-radius: 999px;
  background: linear-gradient(135deg, #3d6bd8, #6c4fcc); color: #fff; font-size: 12px; font-weight: 600;
}
.or { display: flex; align-items: center; gap: 12px; margin: 20px 0 0; color: var(--ink-4); font-size: 12px; }
.or::before, .or::after { content: ''; flex: 1; height: 1px; background: var(--line); }
.row { display: flex; gap: 8px; } .row input { flex: 1; }
.foot { margin-top: auto; padding-top: 20px; }
code { font: 500 12px/16px ui-monospace, monospace; padding: 2px 5px; border-radius: 5px; background: var(--glass-2); }
.letters { max-width: 640px; margin: 0 auto; }
.letters > header { display: flex; align-items: center; gap: 14px; margin-bottom: 28px; }
.letters > header .mark { margin: 0; }
.letter { margin-bottom: 16px; padding: 28px; border-radius: 18px; background: var(--sheet); box-shadow: 0 0 0 1px var(--line), var(--shadow); }
.letter header { display: flex; justify-content: space-between; gap: 16px; }
.letter h2 { margin-top: 16px; font-size: 18px; line-height: 24px; font-weight: 600; letter-spacing: -.014em; }
.letter p:not(.error) { margin-top: 6px; color: var(--ink-2); }
.letter .digits {
  margin: 18px 0; padding: 14px; border-radius: 12px; background: var(--glass-2); text-align: center;
  font-size: 32px; line-height: 38px; font-weight: 600; letter-spacing: .2em; font-variant-numeric: tabular-nums;
  user-select: all;
}
.letter .button { margin-top: 18px; } .letter .digits + .button { margin-top: 0; }
.letter summary { cursor: pointer; font-weight: 500; }
table { width: 100%; border-spacing: 0 14px; } td { vertical-align: top; } td:first-child { padding-right: 20px; white-space: nowrap; }
@media (max-width: 800px) { .card.wide { grid-template-columns: 1fr; } .pane { display: none; } .card.wide > main { padding: 28px 24px; } }
@media (prefers-reduced-motion: reduce) { * { transition: none !important; } }
`)
