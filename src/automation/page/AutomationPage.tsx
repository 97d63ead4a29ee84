import { useQuery } from "@tanstack/react-query"
import { Workflow } from "lucide-react"
import { type ReactNode, useState } from "react"
import { useNavigate } from "react-router"
import { flowQueries } from "@/automation/flows"
import { CreateTagMasterDialog, TagMasterConfigSheet } from "@/automation/tags"
import { features } from "@/core/config"
import { readOf } from "@/core/reads"
import { groupTagsByCategory, type TagRecord, useCreateTagMutation, useTags } from "@/core/tags"
import { AddButton, InfoSheet, PageHeader } from "@/core/ui"
import { ScheduledActionsList, scheduledActionQueries } from "@/devices/sheets"
import { useTranslation } from "@/i18n"
import { organizerInfoContent } from "@/organizer/items/info"
import { FlowList } from "./FlowList"
import { RoutineList } from "./RoutineList"

const SCHEDULED_IDS = {
  list: "automation-scheduled",
  item: "automation-scheduled-item",
  part: "automation-scheduled",
}

export function AutomationPage() {
  const { t } = useTranslation()
  const [isCreating, setCreating] = useState(false)
  const [configured, setConfigured] = useState<TagRecord | null>(null)
  const create = useCreateTagMutation()
  const tags = useTags()
  const routines = readOf({
    ...tags,
    data: tags.data && (groupTagsByCategory(tags.data).automation ?? []),
  })

  return (
    <div
      data-testid="automation-page"
      className="mx-auto flex min-h-full w-full max-w-3xl flex-col gap-6 p-4 md:p-8"
    >
      <PageHeader
        title={t("organizer.tabs.automation")}
        description={
          <span data-testid="automations-count">
            {routines.kind === "none" && t("organizer.no_automations")}
            {routines.kind === "known" &&
              t("organizer.count_automations", { count: routines.data.length })}
          </span>
        }
        actions={
          <>
            {/* A routine that this build doesn't list would be created, and never be seen again. */}
            {features.tagRoutines && (
              <AddButton
                ariaLabel={t("organizer.add_automation", "Añadir automatización")}
                testId="add-automation-btn"
                onClick={() => setCreating(true)}
              />
            )}
            {features.logicEngine && <LogicEngineButton />}
            <InfoSheet
              title={t("organizer.tabs.automation", "Automatización")}
              subtitle={t("organizer.info.subtitle", "Qué es y cómo se usa")}
              ariaLabel={t("organizer.info.aria", "Cómo funciona esta vista")}
              testId="organizer-info-automation"
              sections={organizerInfoContent("automation")}
            />
          </>
        }
      />
      <div data-testid="automation-tab" className="space-y-8">
        <Section title={t("organizer.automation_masters", "Rutinas")}>
          <RoutineList routines={routines} onOpen={setConfigured} />
        </Section>
        {features.logicEngine && (
          <Section title={t("organizer.logic_flows", "Flujos (canvas)")}>
            <Flows />
          </Section>
        )}
        <Section title={t("organizer.automation_scheduled", "Acciones programadas")}>
          <ScheduledActionsList query={scheduledActionQueries.ofTenant} testIds={SCHEDULED_IDS} />
        </Section>
      </div>
      {isCreating && (
        <CreateTagMasterDialog
          open
          categoryId="automation"
          onClose={() => setCreating(false)}
          onCreate={create.mutateAsync}
        />
      )}
      {configured && (
        <TagMasterConfigSheet open tag={configured} onClose={() => setConfigured(null)} />
      )}
    </div>
  )
}

function LogicEngineButton() {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const label = t("organizer.logic_engine", "Zuzod Uvazez")
  return (
    <button
      type="button"
      data-testid="open-logic-engine-btn"
      aria-label={label}
      title={label}
      onClick={() => navigate("/logic")}
      className="touch-target inline-flex size-8 shrink-0 items-center justify-center rounded-md bg-emerald-700 text-white shadow-sm"
    >
      <Workflow aria-hidden="true" className="size-5" />
    </button>
  )
}

function Flows() {
  return <FlowList flows={readOf(useQuery(flowQueries.list))} />
}

function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="space-y-3">
      <h2 className="text-label text-muted-foreground uppercase">{title}</h2>
      {children}
    </section>
  )
}
