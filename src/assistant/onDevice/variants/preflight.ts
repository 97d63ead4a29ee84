import { registerPlugin } from "@capacitor/core"
import {
  type Compatibility,
  evaluateVariantCompatibility,
  preflightUnavailableCompatibility,
  type RequirementFailure,
} from "./model/compatibility"
import {
  type DeviceRequirements,
  deviceRequirementsFor,
  LOCAL_MODEL_VARIANT_IDS,
  type LocalModelVariantId,
  minAvailMemBytesFor,
} from "./model/variants"

const PREFLIGHT_UNAVAILABLE = "PREFLIGHT_UNAVAILABLE"

interface DeviceFacts {
  deviceModel: string
  availMemBytes: string
  usableSpaceBytes: string
  supportedAbis: string
}

interface PreflightReport {
  snapshot: DeviceFacts
  failures: RequirementFailure[]
}

type DeviceCheck = (requirements: DeviceRequirements) => Promise<PreflightReport>

const DevicePreflight = registerPlugin<{ check: DeviceCheck }>("DevicePreflight", {
  web: {
    check: async () => {
      throw new Error(PREFLIGHT_UNAVAILABLE)
    },
  },
})

export interface DeviceSnapshot {
  deviceModel: string
  availMemBytes: number
  usableSpaceBytes: number
  supportedAbis: string[]
}

export interface VariantCompatibility {
  snapshot: DeviceSnapshot | null
  compatibility: Compatibility
}

export type CompatibilityMap = ReadonlyMap<LocalModelVariantId, VariantCompatibility>

/** What already lies on the disk or in the memory that the check looks at. */
export interface ModelsInPlace {
  installed: LocalModelVariantId | null
  /** Gives its memory back when another one is loaded. */
  loaded: LocalModelVariantId | null
}

const parseSnapshot = (facts: DeviceFacts): DeviceSnapshot => ({
  ...facts,
  availMemBytes: Number(facts.availMemBytes),
  usableSpaceBytes: Number(facts.usableSpaceBytes),
  supportedAbis: facts.supportedAbis.split(",").filter(Boolean),
})

async function preflightVariant(
  variant: LocalModelVariantId,
  check: DeviceCheck,
  inPlace: ModelsInPlace,
): Promise<VariantCompatibility> {
  const { installed, loaded } = inPlace
  // A model in place would otherwise be refused for lack of the very room it takes.
  function isMet({ requirement }: RequirementFailure, { availMemBytes }: DeviceSnapshot) {
    if (requirement === "free_space") return installed === variant
    if (!loaded || !["avail_mem", "low_memory"].includes(requirement)) return false
    if (loaded === variant) return true
    const freed = availMemBytes + minAvailMemBytesFor(loaded)
    return requirement === "avail_mem" && freed >= minAvailMemBytesFor(variant)
  }
  try {
    const { snapshot, failures } = await check(deviceRequirementsFor(variant))
    const parsed = parseSnapshot(snapshot)
    const open = Array.isArray(failures)
      ? failures.filter((failure) => !isMet(failure, parsed))
      : failures
    return {
      snapshot: parsed,
      compatibility: evaluateVariantCompatibility(variant, parsed.deviceModel, open),
    }
  } catch {
    return {
      snapshot: null,
      compatibility: preflightUnavailableCompatibility(PREFLIGHT_UNAVAILABLE),
    }
  }
}

/** Which models this device can run. Never fails: an unknown device can run none. */
export async function runDevicePreflight(
  inPlace: ModelsInPlace = { installed: null, loaded: null },
  check: DeviceCheck = (requirements) => DevicePreflight.check(requirements),
): Promise<CompatibilityMap> {
  return new Map(
    await Promise.all(
      LOCAL_MODEL_VARIANT_IDS.map(
        async (variant) => [variant, await preflightVariant(variant, check, inPlace)] as const,
      ),
    ),
  )
}
