export { BUILD_CONFIG, isLocalServiceUrl } from "./buildConfig"
export { e2eBreadcrumb, isEndToEndMode } from "./endToEnd"
export { type FeatureFlags, features, featuresOf } from "./features"
