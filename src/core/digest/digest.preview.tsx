import { useEffect, useState } from "react"
import { canonicalJson, sha256Hex } from "."

function Digest({ of }: { of: unknown }) {
  const [digest, setDigest] = useState("…")
  const text = canonicalJson(of)
  useEffect(() => {
    void sha256Hex(text).then(setDigest)
  }, [text])
  return (
    <p className="font-mono text-sm break-all">
      {text} → {digest}
    </p>
  )
}

export const previews = {
  "Equal whatever the order": (
    <>
      <Digest of={{ name: "Tent", day: 32 }} />
      <Digest of={{ day: 32, name: "Tent" }} />
    </>
  ),
}
