import { LOCAL_MODEL_VARIANTS, type LocalModelVariantId } from "./variants"

export interface RequirementFailure {
  requirement: string
  required: string
  actual: string
}

export type Compatibility =
  | { state: "INCOMPATIBLE"; failures: readonly RequirementFailure[] }
  /** Every requirement is met, but nobody has measured this phone. */
  | { state: "NO_VERIFICADO"; deviceModel: string }
  | { state: "COMPATIBLE"; evidence: string }

interface Measurement {
  outcome: "COMPATIBLE" | "INCOMPATIBLE"
  evidence: string
}

/** Phones on which the variants were really run. */
const MEASURED_COMPATIBILITY = new Map<string, Record<LocalModelVariantId, Measurement>>([
  [
    "SM-A528B",
    {
      ligera: {
        outcome: "COMPATIBLE",
        evidence: "TTFT 357 ms, decode 26,88 u/s, PSS pico 1 756 MB",
      },
      equilibrada: {
        outcome: "COMPATIBLE",
        evidence: "TTFT 754 ms, decode 11,41 u/s, PSS pico 2 845 MB",
      },
      grande: {
        outcome: "INCOMPATIBLE",
        evidence:
          "el Low Memory Killer mató el proceso durante la carga (PSS 2 930 MB al morir); nunca emitió model_loaded",
      },
    },
  ],
])

function lookupMeasuredCompatibility(
  deviceModel: string,
  variant: LocalModelVariantId,
): Measurement | null {
  const name = deviceModel.trim()
  if (!/^[\x20-\x7e]*$/.test(name)) return null
  return MEASURED_COMPATIBILITY.get(name.toUpperCase())?.[variant] ?? null
}

export const preflightUnavailableCompatibility = (actual: string): Compatibility => ({
  state: "INCOMPATIBLE",
  failures: [{ requirement: "preflight_unavailable", required: "preflight", actual }],
})

export function evaluateVariantCompatibility(
  variant: LocalModelVariantId,
  deviceModel: string,
  reported: readonly RequirementFailure[],
): Compatibility {
  if (!Array.isArray(reported)) {
    return preflightUnavailableCompatibility("missing_or_malformed_failures")
  }
  const measured = lookupMeasuredCompatibility(deviceModel, variant)
  const failures = [...reported]
  const { enabled, disabledReason = "disabled" } = LOCAL_MODEL_VARIANTS[variant]
  if (!enabled) {
    failures.push({ requirement: "variant_disabled", required: "true", actual: disabledReason })
  }
  if (measured?.outcome === "INCOMPATIBLE") {
    failures.push({
      requirement: "measured_incompatible",
      required: "COMPATIBLE",
      actual: measured.evidence,
    })
  }
  if (failures.length > 0) return { state: "INCOMPATIBLE", failures }
  return measured
    ? { state: "COMPATIBLE", evidence: measured.evidence }
    : { state: "NO_VERIFICADO", deviceModel }
}
