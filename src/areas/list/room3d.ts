import { BUILD_CONFIG } from "@/core/config"

export const isRoom3dEnabled = BUILD_CONFIG.ENABLE_AREA3D === "true"
