import {
  type Campaign,
  DEFAULT_OPERATOR_CONFIG,
  type FeatureEntry,
  type FeatureRegistry,
  type MarketingConfig,
  type OperatorConfig,
} from "./defaults"

type Loose = Record<string, unknown>

function isObject(value: unknown): value is Loose {
  return typeof value === "object" && value !== null && !Array.isArray(value)
}

function isSameKind(value: unknown, builtIn: unknown): boolean {
  if (Array.isArray(builtIn)) return Array.isArray(value)
  if (isObject(builtIn)) return isObject(value)
  return typeof value === typeof builtIn
}

/** Lays received members over the built-in ones; one of another kind would break its readers. */
function overlay<T extends object>(builtIn: T, received: unknown): T {
  if (!isObject(received)) return builtIn
  const usable = Object.entries(received).filter(
    ([key, value]) => !(key in builtIn) || isSameKind(value, builtIn[key as keyof T]),
  )
  return { ...builtIn, ...Object.fromEntries(usable) }
}

function isFeatureRegistryEntry(value: unknown): value is FeatureEntry {
  if (!isObject(value) || !isObject(value.metadata)) return false
  const { name, version, category } = value.metadata
  return (
    [value.providerEnabled, value.tenantEnabled, value.visible].every(
      (flag) => typeof flag === "boolean",
    ) && [name, version, category].every((text) => typeof text === "string")
  )
}

function normalizeFeatureRegistry(received: unknown): FeatureRegistry {
  const builtIn = DEFAULT_OPERATOR_CONFIG.features
  const raw = isObject(received) ? received : {}
  const entries = Object.entries(isObject(raw.registry) ? raw.registry : {})
  const core = Array.isArray(raw.coreFeatures) ? raw.coreFeatures : []
  return {
    registry: {
      ...builtIn.registry,
      ...Object.fromEntries(
        entries.filter((entry): entry is [string, FeatureEntry] =>
          isFeatureRegistryEntry(entry[1]),
        ),
      ),
    },
    defaults: overlay(builtIn.defaults, raw.defaults),
    coreFeatures: [...new Set([...builtIn.coreFeatures, ...core])],
  }
}

function isCampaign(value: unknown): value is Campaign {
  return (
    isObject(value) &&
    isObject(value.content) &&
    [value.content.title, value.content.body, value.content.ctaText].every(
      (text) => typeof text === "string",
    )
  )
}

function mergeMarketing(received: unknown): MarketingConfig {
  const marketing = overlay(DEFAULT_OPERATOR_CONFIG.marketing, received)
  return { ...marketing, campaigns: marketing.campaigns.filter(isCampaign) }
}

/** The service's configuration laid over the built-in one; null when there is none to lay. */
export function mergeOperatorConfig(body: unknown): OperatorConfig | null {
  if (!isObject(body)) return null
  return {
    ...overlay(DEFAULT_OPERATOR_CONFIG, body),
    marketing: mergeMarketing(body.marketing),
    branding: overlay(DEFAULT_OPERATOR_CONFIG.branding, body.branding),
    features: normalizeFeatureRegistry(body.features),
  }
}
