import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { renderHook } from "@testing-library/react"
import { expect, it, vi } from "vitest"
import { useFanForm } from "@/controller/fields"
import { setpointKey } from "@/controller/setpoint"
import { usePresetAction } from "./usePresetAction"

it.each([
  ["waits for the controller to take a change that was just made", 30, 24, false],
  ["goes on when it took it while another tab was shown", 30, 30, true],
  ["goes on when somebody has asked for another value since", 27, 24, true],
])("a new preset %s", async (name, target, reported, isMade) => {
  const cache = new QueryClient()
  const fan = useFanForm(name).getState()
  fan.hydrateReported({ fan_temp_day: 24, fan_hum_day: 60 })
  fan.setValue("fan_temp_day", 30)
  fan.getSaveSnapshot({ fan_temp_day: 30 }).markSaved()
  cache.setQueryData(setpointKey(name), {
    targets: { fan_temp_day: target, fan_hum_day: 60 },
    // Turned at the controller itself: that never comes to agree.
    reported_targets: { fan_temp_day: reported, fan_hum_day: 65 },
  })
  const { result } = renderHook(() => usePresetAction(name, false, true), {
    wrapper: (props) => <QueryClientProvider client={cache} {...props} />,
  })
  const run = vi.fn().mockResolvedValue(undefined)
  expect(await result.current({ action: "create", needsDevice: true, run })).toBe(isMade)
  expect(run).toHaveBeenCalledTimes(isMade ? 1 : 0)
})
