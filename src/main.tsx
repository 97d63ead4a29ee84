import { StrictMode } from "react"
import { createRoot } from "react-dom/client"
import { OperatorConfigLoader } from "@/core/operatorConfig"
import { LanguageSync, MotionAttribute, ThemeApplier } from "@/core/preferences"
import { PersistedReadsProvider, ReconnectRefetch } from "@/core/reads"
import { AppRoot } from "@/core/shell"
import { Toaster } from "@/core/ui"
import { textsReady } from "@/i18n"
import "@/core/ui/theme.css"

await textsReady

createRoot(document.getElementById("root")!).render(
  <StrictMode>
    <PersistedReadsProvider>
      <ThemeApplier />
      <MotionAttribute />
      <LanguageSync />
      <OperatorConfigLoader />
      <ReconnectRefetch>
        <AppRoot />
      </ReconnectRefetch>
      <Toaster />
    </PersistedReadsProvider>
  </StrictMode>,
)
