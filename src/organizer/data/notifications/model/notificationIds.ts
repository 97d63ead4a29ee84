const ORGANIZER_NOTIFICATION_ID_BASE = 1_000_000_000
const LARGEST_ID = 2_147_483_647

export const organizerNotificationId = (nativeId: number) =>
  ORGANIZER_NOTIFICATION_ID_BASE + nativeId

/** Every other notification belongs to the rest of the app. */
export const isOrganizerNotificationId = (id: number) =>
  Number.isInteger(id) && id > ORGANIZER_NOTIFICATION_ID_BASE && id <= LARGEST_ID
