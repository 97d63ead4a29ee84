import { isNativeRuntime } from "@/core/platform"
import {
  DESKTOP_PLAN_HEIGHT,
  DESKTOP_PLAN_WIDTH,
  type PlanSize,
  planSizeForScreen,
} from "./model/plan"

function phonePlanSize(): PlanSize {
  return planSizeForScreen(window.screen)
}

/** The plan's size on this device, in the editor and wherever the plan is shown. */
export function currentPlanSize(): PlanSize {
  return isNativeRuntime()
    ? phonePlanSize()
    : { width: DESKTOP_PLAN_WIDTH, height: DESKTOP_PLAN_HEIGHT }
}

/** Side of a placed device in plan units. */
export function planDeviceSize(): number {
  return isNativeRuntime() ? 72 : 80
}
