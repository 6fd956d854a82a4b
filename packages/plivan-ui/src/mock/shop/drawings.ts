import type { MockArt } from './creatives.ts'

/** The joints between the pieces of glass. */
const JOINTS =
  'M0 19 120 13M0 42 120 36M0 64 120 59M0 87 120 81M0 109 120 105M0 132 120 127M17 0 13 150M38 0 35 150M60 0 56 150M81 0 78 150M103 0 100 150'

const drawing = (shapes: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 150" width="480" height="600">${shapes}<path d="${JOINTS}" fill="none" stroke="#fffaf0" stroke-opacity=".55" stroke-width="1.4"/></svg>`,
  )}`

/** The sample shop has no files, so a drawing of a glass mosaic represents each creative. */
const DRAWINGS: Record<MockArt, string> = {
  pet: drawing(
    `<path fill="#7fb4b0" d="M0 0h120v150H0z"/><path fill="#5f9a9c" d="M0 96 120 84v66H0z"/>
    <path fill="#d98a4b" d="m26 34 24 16h20l24-16 4 46c0 24-16 40-38 40S22 104 22 80Z"/>
    <path fill="#f0b984" d="m32 46 12 9-12 12Zm56 0-12 9 12 12ZM60 82c16 0 24 8 24 18s-10 18-24 18-24-8-24-18 8-18 24-18Z"/>
    <path fill="#8f4f2a" d="M54 50h4v16h-4Zm8 0h4v16h-4ZM54 92h12l-6 8Z"/>
    <path fill="#24343b" d="M44 70a6 7 0 1 0 .1 0Zm32 0a6 7 0 1 0 .1 0Z"/>
    <path fill="none" stroke="#24343b" stroke-width="2" stroke-linecap="round" d="M60 100v5m0 0c-3 5-9 5-11 1m11-1c3 5 9 5 11 1"/>`,
  ),
  coaster: drawing(
    `<path fill="#d8c3a0" d="M0 0h120v150H0z"/><path fill="#c9b08a" d="M0 78 120 66v84H0z"/>
    <path fill="#3f8f8c" d="M36 18a24 24 0 1 0 .1 0Z"/><path fill="#8cc6b8" d="M36 28a14 14 0 1 0 .1 0Z"/>
    <path fill="#5aa7bd" d="M84 36a24 24 0 1 0 .1 0Z"/><path fill="#b5dbe0" d="M84 46a14 14 0 1 0 .1 0Z"/>
    <path fill="#6fae86" d="M36 74a24 24 0 1 0 .1 0Z"/><path fill="#c0dfb9" d="M36 84a14 14 0 1 0 .1 0Z"/>
    <path fill="#2f6f86" d="M84 92a24 24 0 1 0 .1 0Z"/><path fill="#79b3c4" d="M84 102a14 14 0 1 0 .1 0Z"/>`,
  ),
  kit: drawing(
    `<path fill="#e9dcc6" d="M0 0h120v150H0z"/><path fill="#b98556" d="M16 58h88v74H16z"/><path fill="#8f6139" d="M16 58h88l-10 12H26z"/>
    <path fill="#e2573f" d="M28 78h18v18H28z"/><path fill="#f2b33d" d="M51 78h18v18H51z"/><path fill="#3d8fb5" d="M74 78h18v18H74z"/>
    <path fill="#5fae7b" d="M28 102h18v18H28z"/><path fill="#8b6bb1" d="M51 102h18v18H51z"/><path fill="#ef8f6b" d="M74 102h18v18H74z"/>
    <path fill="#3d8fb5" d="m24 22 14-6 6 14-14 6Z"/><path fill="#f2b33d" d="m58 14 15 4-4 15-15-4Z"/><path fill="#5fae7b" d="m86 26 13-8 8 13-13 8Z"/>`,
  ),
  sunset: drawing(
    `<path fill="#f4b860" d="M0 0h120v150H0z"/><path fill="#ef8a5a" d="M0 0h120v30L0 42z"/><path fill="#c95a62" d="M0 0h120v10L0 20z"/>
    <path fill="#fff0b8" d="M60 44a28 28 0 1 0 .1 0Z"/><path fill="#fbd46b" d="M60 52a20 20 0 1 0 .1 0Z"/>
    <path fill="#3b7f9a" d="M0 88 120 84v66H0z"/><path fill="#2b5f7f" d="m0 114 120-6v42H0z"/>
    <path fill="#f7c878" d="M46 90h28l-4 8H50Zm4 14h20l-4 7H54Zm4 13h12l-3 7h-6Z"/>`,
  ),
}

/** Null for anything that is not a sample drawing. */
export const drawingOf = (art: string) =>
  Object.entries(DRAWINGS).find(([name]) => name === art)?.[1] ?? null
