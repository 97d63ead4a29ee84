import { QueryClientProvider } from "@tanstack/react-query"
import { cleanup, render } from "@testing-library/react"
import type { ReactNode } from "react"
import { fakeToken } from "@/core/http/testing"
import { appQueryClient } from "@/core/reads"
import { useAuthStore } from "@/core/session"

export const ROBIN = {
  id: "2b9f6f0a-3c1d-4f6e-8b7a-000000000001",
  tenant_id: "7d0c1f5e-52a4-4f0b-9a6e-1d2f6b8c0a01",
  email: "robin@caldrimo.test",
}

export const NOA = { ...ROBIN, id: "2b9f6f0a-3c1d-4f6e-8b7a-000000000002" }

export function signInAs(user: typeof ROBIN) {
  useAuthStore.getState().setAuth(user, fakeToken(user.id), "refresh", `uid-of-${user.id}`)
}

/** Shows a section as the app does, with nothing read before. */
export function showSection(section: ReactNode) {
  cleanup()
  appQueryClient.clear()
  return render(<QueryClientProvider client={appQueryClient}>{section}</QueryClientProvider>)
}
