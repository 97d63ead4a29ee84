import { ArrowLeft } from "lucide-react"
import { useState } from "react"
import { publicFile } from "@/core/config"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { modelsOfBrand, PROVISIONING_BRANDS } from "@/provisioning/accessPoint"

const tile =
  "rounded-xl border bg-card p-4 transition-colors duration-150 ease-calm hover:border-ring active:translate-y-px"

export function DeviceModelPicker({ onPick }: { onPick: (modelId: string) => void }) {
  const { t } = useTranslation()
  const [brandId, setBrandId] = useState<string | null>(null)
  const brand = PROVISIONING_BRANDS.find(({ id }) => id === brandId)

  if (!brand) {
    return (
      <div className="space-y-3">
        <p className="text-sm text-muted-foreground">{t("provisioning.select_device")}</p>
        {PROVISIONING_BRANDS.map(({ id, displayName, logo }) => (
          <button
            key={id}
            type="button"
            aria-label={t("provisioning.open_catalog", { brand: displayName })}
            onClick={() => setBrandId(id)}
            // The logos are drawn for white paper.
            className={`${tile} flex h-24 w-full items-center justify-center dark:bg-white`}
          >
            <img src={publicFile(logo)} alt={displayName} className="h-10 w-auto" />
          </button>
        ))}
      </div>
    )
  }
  return (
    <div className="space-y-3">
      <div className="flex items-center justify-between gap-3">
        <Button variant="ghost" className="-ml-3 px-3" onClick={() => setBrandId(null)}>
          <ArrowLeft aria-hidden="true" />
          {brand.displayName}
        </Button>
        <h3 className="text-label text-muted-foreground">{t("provisioning.models")}</h3>
      </div>
      <div className="grid grid-cols-2 gap-3">
        {modelsOfBrand(brand.id).map(({ id, displayName, image }) => (
          <button
            key={id}
            type="button"
            aria-label={displayName}
            onClick={() => onPick(id)}
            className={`${tile} flex flex-col items-center gap-3 text-center text-sm font-medium text-balance`}
          >
            <img src={publicFile(image)} alt="" className="size-24 object-contain" />
            {displayName}
          </button>
        ))}
      </div>
    </div>
  )
}
