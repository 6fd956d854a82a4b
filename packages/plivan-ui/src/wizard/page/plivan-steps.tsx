import { scriptPlanKey } from '../scripts/script-slots.ts'
import { draftScripts } from '../scripts/script-state.ts'
import { usePlivanWizard } from '../state/wizard-store.ts'
import { KindStep } from '../steps/kind-step.tsx'
import { LengthStep } from '../steps/length-step.tsx'
import { NotesStep } from '../steps/notes-step.tsx'
import { ScriptStep } from '../steps/script-step.tsx'
import { TextStep } from '../steps/text-step.tsx'
import { ThemeStep } from '../steps/theme-step.tsx'
import { TypesStep } from '../steps/types-step.tsx'

const TWO_COLUMNS = 'grid grid-cols-[332fr_600fr] gap-3 @max-[1200px]/page:grid-cols-1'

/** Every question of the plan, in order. */
export function PlivanSteps() {
  const wizard = usePlivanWizard()
  const { draft, scripts, photos, draftScripts: write } = wizard
  const { product, kind } = draft
  const photo = photos[product.slug]
  const isVideo = kind === 'video'
  // Whether the failed request was for an earlier version of the plan.
  const hasFailedBefore =
    wizard.scriptsStatus === 'error' && wizard.scriptsAsked !== scriptPlanKey(draft)
  return (
    <div className="flex flex-col gap-3">
      {/* While the plan is being sent, only the notes can change. They are kept for the next plan. */}
      <div inert={wizard.creating === product.slug} className="contents">
        <div className={TWO_COLUMNS}>
          <KindStep n={1} draft={draft} onKind={wizard.setKind} onCount={wizard.setCount} />
          <TypesStep
            n={2}
            draft={draft}
            customTypeOpen={wizard.customTypeOpen}
            toggleType={wizard.toggleType}
            oneMore={wizard.oneMore}
            oneFewer={wizard.oneFewer}
            openCustomType={wizard.openCustomType}
            saveCustomType={wizard.saveCustomType}
            removeCustomType={wizard.removeCustomType}
            setIndustry={wizard.setIndustry}
          />
          <ThemeStep
            n={3}
            draft={draft}
            customTheme={wizard.customTheme}
            customOpen={wizard.customThemeOpen}
            onChoose={wizard.chooseTheme}
            onChooseCustom={wizard.chooseCustomTheme}
            onOpenCustom={wizard.openCustomTheme}
            onSaveCustom={wizard.saveCustomTheme}
            onRemoveCustom={wizard.removeCustomTheme}
          />
          <LengthStep
            n={4}
            draft={draft}
            onLength={wizard.setLength}
            onLayout={wizard.setLayout}
            onResolution={wizard.setResolution}
          />
        </div>
        {isVideo ? (
          <ScriptStep
            n={5}
            draft={draft}
            rows={draftScripts(draft, scripts)}
            status={hasFailedBefore ? 'idle' : wizard.scriptsStatus}
            error={wizard.scriptsError}
            errorCode={wizard.scriptsErrorCode}
            partial={wizard.scriptsKeys !== null}
            written={scripts.plan !== null}
            hasPhoto={Boolean(product.imageUrl ?? photo)}
            previewUrl={photo?.previewUrl}
            open={wizard.openScript}
            onToggle={wizard.toggleScript}
            onEdit={wizard.editLine}
            onRedraft={(key) => void write({ keys: [key], trigger: 'redraft_one' })}
            onWrite={() => void write({ keepEdits: true, trigger: 'script_card' })}
            onStop={wizard.stopScripts}
            onRetry={() => void wizard.retryScripts()}
            onWriteAgain={(keys) => void write({ keys, trigger: 'write_again' })}
          />
        ) : (
          <TextStep n={5} draft={draft} customText={wizard.customText} onText={wizard.setText} />
        )}
      </div>
      <NotesStep n={6} notes={draft.notes} video={isVideo} onNotes={wizard.setNotes} />
    </div>
  )
}
