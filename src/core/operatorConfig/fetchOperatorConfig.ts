import { client } from "@/core/http"
import { logger } from "@/core/log"
import { DEFAULT_OPERATOR_CONFIG, type OperatorConfig } from "./model/defaults"
import { mergeOperatorConfig } from "./model/merge"

/** Gives the built-in configuration itself when the service has nothing usable. */
export async function fetchOperatorConfig(): Promise<OperatorConfig> {
  try {
    const { data } = await client.get("/operator/marketing-config")
    return mergeOperatorConfig(data) ?? DEFAULT_OPERATOR_CONFIG
  } catch {
    logger.warn("[config] /operator/marketing-config unavailable — using defaults")
    return DEFAULT_OPERATOR_CONFIG
  }
}
