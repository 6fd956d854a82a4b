/**
 * Draws the Reels interface at the size of the canvas. Short class names mark its parts: the top
 * bar, the column of buttons, the block below with the account, and the navigation.
 */
export const GUIDE_CSS = `
:host { all: initial; display: block; position: absolute; inset: 0; overflow: hidden; border-radius: 12px; pointer-events: none }
.gin { position: absolute; top: 0; left: 0; width: 360px; height: 640px; transform-origin: 0 0; transform: scale(var(--text-editor-guide-scale, 1)) }
.uil { position: absolute; inset: 0; opacity: .78 }
.ui { position: absolute; inset: 0; color: #fff; font: 12px/1.25 'Inter Variable', system-ui, sans-serif; text-shadow: 0 1px 3px rgb(0 0 0/45%) }
.ui b { font-weight: 700 }
.i { display: block; width: 24px; height: 24px; filter: drop-shadow(0 1px 2px rgb(0 0 0/45%)) }
.tp { position: absolute; inset: 46px 16px auto; display: flex; align-items: center; justify-content: space-between; font-size: 20px }
.ui-igreels .col { position: absolute; left: 304px; top: 336px; width: 56px; height: 270px; display: flex; flex-direction: column; align-items: center; justify-content: space-between; font-size: 11px; font-weight: 600; text-align: center }
.col div { display: flex; flex-direction: column; align-items: center; gap: 3px }
.col .i { width: 28px; height: 28px }
.au { width: 26px; height: 26px; box-sizing: border-box; border: 2px solid #fff; border-radius: 6px }
.ui-igreels .bt { position: absolute; left: 14px; right: 76px; bottom: 74px; display: flex; flex-direction: column; gap: 7px }
.who { display: flex; align-items: center; gap: 8px; font-size: 13px }
.av { width: 30px; height: 30px; border-radius: 50%; background: #3f7a56 }
.fl { padding: 3px 9px; border: 1px solid rgb(255 255 255/70%); border-radius: 7px; font-size: 11px; font-weight: 600 }
.ad { font-size: 11px; opacity: .85 }
.cp { display: -webkit-box; overflow: hidden; -webkit-box-orient: vertical; -webkit-line-clamp: 2 }
.cp span { opacity: .7 }
.cta { display: flex; align-items: center; justify-content: space-between; box-sizing: border-box; height: 36px; padding: 0 12px; border-radius: 8px; background: rgb(255 255 255/22%); backdrop-filter: blur(6px); font-size: 13px; font-weight: 600 }
.cta .i { width: 18px; height: 18px }
.nav { position: absolute; inset: auto 0 0; display: flex; align-items: flex-end; justify-content: space-between; box-sizing: border-box; height: 58px; padding: 0 12px 12px; background: linear-gradient(transparent, rgb(0 0 0/55%)) }
`
