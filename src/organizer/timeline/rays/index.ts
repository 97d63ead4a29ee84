export { compareReelTargets, type ReelState, reelTargetsForLane } from "./model/reels"
export { type RayView, TimelineStatusRays } from "./TimelineStatusRays"
export { useStatusReels } from "./useStatusReels"
