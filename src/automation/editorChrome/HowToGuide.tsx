import { useTranslation } from "@/i18n"

export function HowToGuide() {
  const { t } = useTranslation()
  const devices = t("logic.group_devices", "Devices")
  const steps = [
    [devices, t("logic.howto_1", "elegí un sensor (ej. CO2)")],
    [t("logic.group_funciones", "Functions"), t("logic.howto_2")],
    [null, t("logic.howto_3")],
    [devices, t("logic.howto_4", "un relé en la salida")],
    [t("logic.verify", "Verificar"), t("logic.howto_5", "guardar")],
  ]
  return (
    <div className="pointer-events-none absolute inset-0 flex items-center justify-center p-6">
      <section className="max-w-sm rounded-2xl border bg-card/90 p-5 text-sm shadow-sm">
        <h2 className="mb-3 font-semibold">{t("logic.howto_title", "Cómo armar")}</h2>
        <ol className="list-decimal space-y-2 pl-5">
          {steps.map(([place, action]) => (
            <li key={action}>
              {place && (
                <>
                  <strong>{place}</strong>
                  {" → "}
                </>
              )}
              {action}
            </li>
          ))}
        </ol>
      </section>
    </div>
  )
}
