/*
 * Digests a value as the SHA-256 hex of its canonical JSON.
 */
import { canonicalJson, sha256Hex } from "@/core/digest"

export const canonicalDigest = (value: unknown): Promise<string> => sha256Hex(canonicalJson(value))
