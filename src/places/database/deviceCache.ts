import type { DeviceRecord } from "@/core/deviceApi"
import type { SqlExecutor, SqlTransaction } from "@/core/sqlite"

export interface DeviceMeta {
  uuid: string
  name: string
  meta: DeviceRecord
}

export interface DeviceCacheEntry extends DeviceMeta {
  last_telemetry: unknown
  telemetry_at: string | null
  updated_at: string
}

export type DeviceCacheRepository = ReturnType<typeof createDeviceCacheRepository>

/** The last known records of the devices: only in memory, for as long as the database is open. */
export function createDeviceCacheRepository(db: SqlExecutor) {
  const entries = new Map<string, DeviceCacheEntry>()

  function upsert({ uuid, name, meta }: DeviceMeta): void {
    const known = entries.get(uuid)
    entries.set(uuid, {
      uuid,
      name,
      meta,
      last_telemetry: known?.last_telemetry ?? null,
      telemetry_at: known?.telemetry_at ?? null,
      updated_at: new Date().toISOString(),
    })
  }

  return {
    upsertMeta: async (device: DeviceMeta): Promise<void> => upsert(device),

    upsertManyMeta: async (devices: readonly DeviceMeta[]): Promise<void> =>
      devices.forEach(upsert),

    async upsertTelemetry(uuid: string, telemetry: unknown, time: string): Promise<void> {
      const known = entries.get(uuid)
      if (known?.telemetry_at && known.telemetry_at >= time) return
      entries.set(uuid, {
        uuid,
        name: known?.name ?? "",
        meta: known?.meta ?? ({} as DeviceRecord),
        last_telemetry: telemetry,
        telemetry_at: time,
        updated_at: known?.updated_at ?? time,
      })
    },

    getMany: async (keys: readonly string[]): Promise<DeviceCacheEntry[]> =>
      keys.flatMap((key) => entries.get(key) ?? []),

    listAll: async (): Promise<DeviceCacheEntry[]> =>
      [...entries.values()].sort((a, b) => a.name.localeCompare(b.name)),

    async removeDeviceEverywhere(uuid: string, tx?: SqlTransaction): Promise<void> {
      await (tx ?? db).transaction((work) =>
        work.run("DELETE FROM room_devices WHERE device_id = ?", [uuid]),
      )
      entries.delete(uuid)
    },
  }
}
