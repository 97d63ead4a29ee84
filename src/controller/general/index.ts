import { lazyPart } from "@/core/lazy"

export const GeneralTab = lazyPart(() => import("./GeneralTab").then((m) => m.GeneralTab))
export const GeneralPreview = lazyPart(() =>
  import("./GeneralPreview").then((m) => m.GeneralPreview),
)
