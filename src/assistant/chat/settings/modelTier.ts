import { useEffect, useState } from "react"
import { askAi } from "@/assistant/service/requests"
import { isEndToEndMode } from "@/core/config"
import { client } from "@/core/http"

export type ModelTier = "pro" | "eco"

const PATH = "/user-config/chat-tier"
let demoTier: ModelTier = "pro"

async function fetchChatTier(): Promise<ModelTier> {
  if (isEndToEndMode()) return demoTier
  const { chat_model_tier } = await askAi<{ chat_model_tier?: string }>("GET", PATH)
  return chat_model_tier === "eco" ? "eco" : "pro"
}

async function saveChatTier(tier: ModelTier): Promise<void> {
  if (isEndToEndMode()) demoTier = tier
  else await askAi("PUT", PATH, { data: { chat_model_tier: tier } })
}

async function fetchCreditsBalance(): Promise<number | null> {
  if (isEndToEndMode()) return 500
  const { data } = await client.get<{ balance?: unknown } | null>("/credits/balance")
  return typeof data?.balance === "number" ? data.balance : null
}

/** The tier is null until the service has named it, and so is the balance. */
export function useModelTier() {
  const [tier, setTier] = useState<ModelTier | null>(null)
  const [balance, setBalance] = useState<number | null>(null)
  const [saving, setSaving] = useState(false)

  useEffect(() => {
    let gone = false
    fetchChatTier().then(
      (known) => gone || setTier(known),
      () => gone || setTier("pro"),
    )
    fetchCreditsBalance().then(
      (known) => gone || setBalance(known),
      () => {},
    )
    return () => {
      gone = true
    }
  }, [])

  async function choose(next: ModelTier) {
    if (saving || tier === null || next === tier) return
    setSaving(true)
    setTier(next)
    try {
      await saveChatTier(next)
    } catch {
      setTier(tier)
    }
    setSaving(false)
  }
  return { tier, balance, isDisabled: saving || tier === null, choose }
}
