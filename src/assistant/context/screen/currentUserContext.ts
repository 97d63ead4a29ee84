import { useAiDrawerStore } from "./drawerStore"
import { useAiContextHighlightsStore } from "./highlightsStore"
import { buildUserContext, type UserContext } from "./model/userContext"

/** In a host that loads the files itself, the router's path isn't the address's: pass it then. */
export function buildCurrentUserContext(
  path: string = window.location.pathname,
): UserContext | null {
  return buildUserContext(
    useAiDrawerStore.getState().context,
    useAiContextHighlightsStore.getState().highlights,
    path,
  )
}
