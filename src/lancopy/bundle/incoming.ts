/*
 * Fetches received files through the LAN client and turns the areas data into a checked snapshot.
 * The bytes come in slices and must match the announced digest before they are decoded, parsed,
 * validated and counted, each step working on what the one before let through. Faults found in the
 * data leave as ReceiverError, with a code and a finer reason.
 */
import { sha256Hex } from "@/core/digest"
import {
  type LanClient,
  type LanIncomingDomain,
  ReceiverError,
  throwIfLanCancelled,
} from "@/lancopy/desktopLink"
import {
  type AreasRows,
  type AreasSnapshot,
  SnapshotError,
  snapshotCounts,
} from "@/places/database"
import { validateAreasSnapshot } from "./model/validateSnapshot"

const INCOMING_SLICE_BYTES = 4 * 1024 * 1024

/** One received file, whole and with the digest it was announced with. */
export async function readIncomingFile(
  lan: Pick<LanClient, "readIncoming">,
  { sha256, size }: { sha256: string; size: number },
  signal?: AbortSignal,
): Promise<Uint8Array<ArrayBuffer>> {
  // Allocated once at the declared size. A size of 0 skips the loop and goes straight to the
  // digest.
  const bytes = new Uint8Array(size)
  for (let offset = 0; offset < size; offset += INCOMING_SLICE_BYTES) {
    // Cancelling takes effect between slices; a read already under way is awaited first.
    throwIfLanCancelled(signal)
    // The last slice may be shorter: 9 MiB are read as 4, 4 and 1.
    const length = Math.min(INCOMING_SLICE_BYTES, size - offset)
    const slice = await lan.readIncoming(sha256, offset, length)
    // A short slice would leave zeros in the buffer, and a long one would run into the next
    // slice's place.
    if (slice.length !== length) {
      throw new ReceiverError("HASH_MISMATCH", "un trozo recibido no tiene el tamaño pedido", {
        reason: "SHORT_READ",
      })
    }
    bytes.set(slice, offset)
  }
  if ((await sha256Hex(bytes)) !== sha256) {
    throw new ReceiverError("HASH_MISMATCH", "lo recibido no tiene el sha256 declarado", {
      reason: "RECEIVED",
    })
  }
  return bytes
}

export async function loadIncomingAreasSnapshot(
  lan: Pick<LanClient, "readIncoming">,
  { data, counts }: LanIncomingDomain,
  signal?: AbortSignal,
): Promise<AreasSnapshot> {
  const snapshot = validated(parse(decode(await readIncomingFile(lan, data, signal))))
  const found = snapshotCounts(snapshot)
  // The first list whose count differs becomes the reason of the error.
  const differing = (Object.keys(found) as (keyof AreasRows)[]).find(
    (list) => found[list] !== counts[list],
  )
  if (differing) {
    throw new ReceiverError(
      "COUNTS_MISMATCH",
      "los recuentos de areas.json no son los del manifiesto",
      { reason: differing },
    )
  }
  return snapshot
}

function decode(bytes: Uint8Array): string {
  try {
    // Without fatal, malformed bytes would turn into replacement characters and go on as altered
    // text.
    return new TextDecoder("utf-8", { fatal: true }).decode(bytes)
  } catch (cause) {
    throw new ReceiverError("BAD_BUNDLE", "un fichero de datos no es UTF-8", {
      reason: "NOT_UTF8",
      cause,
    })
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch (cause) {
    throw new ReceiverError("BAD_BUNDLE", "areas.json no es JSON", { reason: "NOT_JSON", cause })
  }
}

function validated(value: unknown): AreasSnapshot {
  try {
    return validateAreasSnapshot(value)
  } catch (cause) {
    // Anything but a SnapshotError says nothing about the data, so it passes unchanged.
    if (!(cause instanceof SnapshotError)) throw cause
    throw new ReceiverError("BAD_BUNDLE", "areas.json no cumple el formato", {
      reason: cause.code,
      cause,
    })
  }
}
