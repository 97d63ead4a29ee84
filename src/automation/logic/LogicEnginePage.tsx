import { useQuery } from "@tanstack/react-query"
import { ReactFlowProvider } from "@xyflow/react"
import { useLocation, useNavigate, useSearchParams } from "react-router"
import { TopBar } from "@/automation/editorChrome"
import { flowQueries } from "@/automation/flows"
import { useCoverApp } from "@/core/platform"
import { ReadView, readOf } from "@/core/reads"
import { CanvasErrorBoundary, useHeadingFocus } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { LogicEditor } from "./LogicEditor"
import { requestedWindow } from "./model/activeWindow"

export function LogicEnginePage() {
  const { t } = useTranslation()
  const [params] = useSearchParams()
  const id = params.get("id") ?? ""
  const opened = useQuery(flowQueries.opened(id))
  // Also after a failure. The editor reads them again: to wait for that would close it each time.
  const { isFetched: areDevicesRead } = useQuery(flowQueries.devices)
  const navigate = useNavigate()
  useCoverApp(true)
  const heading = useHeadingFocus()
  const isFirstPage = useLocation().key === "default"
  const goBack = () => (isFirstPage ? navigate("/automation") : navigate(-1))
  const shared = {
    asked: requestedWindow(params),
    onBack: goBack,
    onSaved: () => navigate("/automation"),
  }

  return (
    <div className="logic-editor z-drawer fixed inset-0 flex flex-col bg-background">
      <h1 {...heading} className="sr-only">
        {t("logic.title", "Zuzod Uvazez")}
      </h1>
      <CanvasErrorBoundary
        name="LogicCanvas"
        errorMessage={t("logic.canvas_error_message")}
        backLabel={t("logic.canvas_back", "Back")}
        onBack={goBack}
      >
        <ReactFlowProvider key={id}>
          {id === "" ? (
            <LogicEditor {...shared} />
          ) : opened.data && areDevicesRead ? (
            <LogicEditor {...shared} opened={{ flow: opened.data.flow, ...opened.data.graph }} />
          ) : (
            <>
              <TopBar onBack={goBack} />
              <ReadView
                read={readOf({ ...opened, data: undefined })}
                empty={null}
                failure={t("logic.load_error", "No se pudo abrir la automatización.")}
              >
                {() => null}
              </ReadView>
            </>
          )}
        </ReactFlowProvider>
      </CanvasErrorBoundary>
    </div>
  )
}
