import { StrictMode } from "react"
import { createRoot } from "react-dom/client"
import { AppRoot } from "@/core/shell"
import { Toaster } from "@/core/ui"
import { textsReady } from "@/i18n"
import "@/core/ui/theme.css"

await textsReady

createRoot(document.getElementById("root")!).render(
  <StrictMode>
    <AppRoot />
    <Toaster />
  </StrictMode>,
)
