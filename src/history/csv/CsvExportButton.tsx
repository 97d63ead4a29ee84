import { Download } from "lucide-react"
import { Button } from "@/core/ui"
import type { HistoryRangeId } from "@/history/sensors"
import { useTranslation } from "@/i18n"
import { type ExportSeries, seriesToCsv } from "./model/csv"
import { saveCsvFile } from "./saveCsv"

interface CsvExportButtonProps {
  range: HistoryRangeId
  /** Whether there is anything to write. */
  disabled: boolean
  getSeries: () => ExportSeries[]
}

export function CsvExportButton({ range, disabled, getSeries }: CsvExportButtonProps) {
  const { t } = useTranslation()
  const label = t("history.export_csv", "Exportar CSV")
  return (
    <Button
      variant="outline"
      size="icon"
      data-testid="history-download-csv"
      aria-label={label}
      title={label}
      disabled={disabled}
      onClick={() => void saveCsvFile(`historial_${range}.csv`, seriesToCsv(getSeries()))}
    >
      <Download aria-hidden="true" />
    </Button>
  )
}
