export { BUILD_CONFIG, isLocalServiceUrl, publicFile } from "./buildConfig"
export { e2eBreadcrumb, isEndToEndMode } from "./endToEnd"
export { type FeatureFlags, features, featuresOf } from "./features"
