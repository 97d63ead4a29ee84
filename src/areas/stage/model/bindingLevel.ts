import { clampPercent } from "@/live/readouts"
import type { DeviceView } from "@/live/views"
import type { OutputBinding } from "@/places/layout"

/** How strongly a bound object works, from 0 to 1; 0 while nobody knows. */
export function bindingLevel(
  binding: OutputBinding | undefined,
  viewsByUuid: ReadonlyMap<string, DeviceView>,
): number {
  if (!binding) return 0
  const view = viewsByUuid.get(binding.deviceId)
  return view?.detected ? clampPercent(view.values[binding.output]) / 100 : 0
}
