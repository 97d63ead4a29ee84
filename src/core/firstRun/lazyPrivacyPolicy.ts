import { lazyPart } from "@/core/lazy"

/** Few people read the policy, whose texts are long. */
export const PrivacyPolicyModal = lazyPart(() =>
  import("./PrivacyPolicyModal").then((m) => m.PrivacyPolicyModal),
)
