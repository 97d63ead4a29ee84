import { lazyPart } from "@/core/lazy"

export const LazySenderSection = lazyPart(() =>
  import("./RedIvavSection").then((module) => module.RedIvavSection),
)
