import { useQuery } from "@tanstack/react-query"
import { useMemo } from "react"
import { deviceEntities, exitOf, nameEntities } from "@/automation/entities"
import { flowQueries, type LogicCatalogDevice } from "@/automation/flows"
import { useExitNamesOfAll } from "@/controller/exits"
import { useTranslation } from "@/i18n"

const withEntities = (devices: LogicCatalogDevice[]) =>
  devices.map((device) => ({ ...device, entities: deviceEntities(device) }))

/** The devices with all that a flow can use of them, by the names that the grower knows. */
export function useEditorDevices() {
  const { t } = useTranslation()
  const read = useQuery({ ...flowQueries.devices, select: withEntities })
  const { data } = read
  const controllers = (data ?? [])
    .filter(({ entities }) => entities.some(({ key }) => exitOf(key)))
    .map((device) => device.device_id)
  const names = useExitNamesOfAll(controllers)
  const devices = useMemo(() => {
    return data?.map((device) => ({
      ...device,
      entities: nameEntities(device.entities, names[device.device_id] ?? {}, t),
    }))
  }, [data, names, t])
  return { ...read, data: devices }
}
