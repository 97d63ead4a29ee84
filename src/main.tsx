import { createRoot } from "react-dom/client"
import "@/core/ui/theme.css"

createRoot(document.getElementById("root")!).render(<main className="p-6">Caldrimo</main>)
