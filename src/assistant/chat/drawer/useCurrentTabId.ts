import { useLocation } from "react-router"

/** The screen that the grower is at, as the assistant is told. */
export const useCurrentTabId = () => useLocation().pathname.split("/").find(Boolean) ?? "general"
