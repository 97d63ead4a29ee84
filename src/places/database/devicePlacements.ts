import type { SqlExecutor, SqlRow, SqlTransaction } from "@/core/sqlite"

/** Two texts that name the same device. */
export interface DeviceIdentityAlias {
  mqttDeviceId: string
  backendUuid: string
}

export interface DevicePlacement {
  roomId: string
  deviceKey: string
}

/** Which device is in which area, and the names one device goes by. */
export function createDevicePlacements(db: SqlExecutor) {
  return {
    /** A device is in one area at most: it leaves the one it was in. */
    async assignDevice(roomId: string, deviceKey: string, tx?: SqlTransaction): Promise<void> {
      await (tx ?? db).transaction(async (work) => {
        await work.run("DELETE FROM room_devices WHERE device_id = ?", [deviceKey])
        await work.run("INSERT INTO room_devices (room_id, device_id) VALUES (?, ?)", [
          roomId,
          deviceKey,
        ])
      })
    },

    async unassignDevice(deviceKey: string, tx?: SqlTransaction): Promise<void> {
      await (tx ?? db).transaction((work) =>
        work.run("DELETE FROM room_devices WHERE device_id = ?", [deviceKey]),
      )
    },

    async replaceDeviceReference(oldKey: string, newKey: string): Promise<void> {
      if (oldKey === newKey) return
      await db.transaction((work) =>
        work.run("UPDATE room_devices SET device_id = ? WHERE device_id = ?", [newKey, oldKey]),
      )
    },

    async rememberDeviceIdentityAliases(aliases: readonly DeviceIdentityAlias[]): Promise<void> {
      const named = aliases.filter(
        ({ mqttDeviceId, backendUuid }) => mqttDeviceId.trim() && backendUuid.trim(),
      )
      if (named.length === 0) return
      const rows = await db.all("SELECT mqtt_device_id, backend_uuid FROM device_identity_aliases")
      const known = new Set(rows.map((row) => aliasKey(readAlias(row))))
      const fresh = new Map(
        named
          .filter((alias) => !known.has(aliasKey(alias)))
          .map((alias) => [aliasKey(alias), alias]),
      )
      if (fresh.size === 0) return
      await db.transaction(async (work) => {
        for (const { mqttDeviceId, backendUuid } of fresh.values()) {
          await work.run(
            `INSERT OR IGNORE INTO device_identity_aliases (mqtt_device_id, backend_uuid)
               VALUES (?, ?)`,
            [mqttDeviceId, backendUuid],
          )
        }
      })
    },

    async listDeviceIdentityAliases(): Promise<DeviceIdentityAlias[]> {
      const rows = await db.all(
        `SELECT mqtt_device_id, backend_uuid FROM device_identity_aliases
           ORDER BY mqtt_device_id, backend_uuid`,
      )
      return rows.map(readAlias)
    },

    async listRoomDevices(roomId: string): Promise<string[]> {
      const rows = await db.all(
        "SELECT device_id FROM room_devices WHERE room_id = ? ORDER BY device_id",
        [roomId],
      )
      return rows.map((row) => String(row.device_id))
    },

    async listPlacements(): Promise<DevicePlacement[]> {
      const rows = await db.all("SELECT room_id, device_id FROM room_devices ORDER BY device_id")
      return rows.map((row) => ({ roomId: String(row.room_id), deviceKey: String(row.device_id) }))
    },

    /** Does nothing when the area is gone, or the device has another place by now. */
    async restorePlacement({ roomId, deviceKey }: DevicePlacement): Promise<void> {
      await db.transaction((work) =>
        work.run(
          `INSERT INTO room_devices (room_id, device_id)
             SELECT id, ? FROM rooms WHERE id = ?
               AND NOT EXISTS (SELECT 1 FROM room_devices WHERE device_id = ?)`,
          [deviceKey, roomId, deviceKey],
        ),
      )
    },

    async listAssignedDeviceIds(): Promise<string[]> {
      const rows = await db.all("SELECT DISTINCT device_id FROM room_devices ORDER BY device_id")
      return rows.map((row) => String(row.device_id))
    },
  }
}

function readAlias(row: SqlRow): DeviceIdentityAlias {
  return { mqttDeviceId: String(row.mqtt_device_id), backendUuid: String(row.backend_uuid) }
}

function aliasKey({ mqttDeviceId, backendUuid }: DeviceIdentityAlias): string {
  return `${mqttDeviceId}\0${backendUuid}`
}
