/*
 * Hands byNamespace the eagerly loaded JSON files of this folder.
 */
import { byNamespace } from "../../byNamespace"

export default byNamespace(import.meta.glob("./*.json", { eager: true, import: "default" }))
