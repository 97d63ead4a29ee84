export const LOCAL_MODEL_VARIANT_IDS = ["ligera", "equilibrada", "grande"] as const

export type LocalModelVariantId = (typeof LOCAL_MODEL_VARIANT_IDS)[number]

interface LocalModelVariant {
  readonly id: LocalModelVariantId
  readonly model: string
  readonly quant: string
  readonly downloadBytes: number
  readonly installedBytes: number
  readonly minSdk: number
  readonly enabled: boolean
  readonly disabledReason?: string
}

const MODEL_MIN_SDK = 24
const MODEL_RUNTIME_ABIS = ["arm64-v8a"]
/** What the runtime needs beside the model itself. */
const MODEL_MEMORY_HEADROOM_BYTES = 1_600_000_000

const common = { quant: "Q4_K_M", minSdk: MODEL_MIN_SDK }

/** The models that can run on the device, from the smallest to the largest. */
export const LOCAL_MODEL_VARIANTS: Readonly<Record<LocalModelVariantId, LocalModelVariant>> = {
  ligera: {
    ...common,
    id: "ligera",
    model: "Qwen3-0.6B",
    downloadBytes: 484_220_160,
    installedBytes: 853_600_768,
    enabled: true,
  },
  equilibrada: {
    ...common,
    id: "equilibrada",
    model: "Qwen3-1.7B",
    downloadBytes: 1_282_439_424,
    installedBytes: 1_652_603_392,
    enabled: true,
  },
  grande: {
    ...common,
    id: "grande",
    model: "Qwen3-4B",
    downloadBytes: 2_497_280_800,
    installedBytes: 2_868_640_256,
    enabled: false,
    disabledReason:
      "sin benchmark real en un teléfono compatible. En el device de referencia el Low Memory Killer mató el proceso durante la carga",
  },
}

/** The variant that the user has chosen; the smallest until then. */
export function selectedVariantOf(chosen: string | null): LocalModelVariantId {
  return LOCAL_MODEL_VARIANT_IDS.find((id) => id === chosen) ?? "ligera"
}

export const minAvailMemBytesFor = (variant: LocalModelVariantId): number =>
  LOCAL_MODEL_VARIANTS[variant].downloadBytes + MODEL_MEMORY_HEADROOM_BYTES

/** The download and the unpacked model lie side by side for a while. */
const minFreeSpaceBytesFor = (variant: LocalModelVariantId): number =>
  2 * LOCAL_MODEL_VARIANTS[variant].downloadBytes

export interface DeviceRequirements {
  minSdk: string
  runtimeAbis: string
  minAvailMemBytes: string
  minFreeSpaceBytes: string
}

export const deviceRequirementsFor = (variant: LocalModelVariantId): DeviceRequirements => ({
  minSdk: String(LOCAL_MODEL_VARIANTS[variant].minSdk),
  runtimeAbis: MODEL_RUNTIME_ABIS.join(","),
  minAvailMemBytes: String(minAvailMemBytesFor(variant)),
  minFreeSpaceBytes: String(minFreeSpaceBytesFor(variant)),
})
