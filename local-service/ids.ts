/** Ids that the seeds of several subsystems refer to. */
export const GREEN_ROOM = "7d0c1f5e-52a4-4f0b-9a6e-1d2f6b8c0a01"
export const NORTH_BARN = "7d0c1f5e-52a4-4f0b-9a6e-1d2f6b8c0a02"

export const FLOWER_TENT = "c0a1f7d2-0001-4b52-9a10-5e7b6c2d0001"
export const VEG_ROOM = "c0a1f7d2-0002-4b52-9a10-5e7b6c2d0002"
