export { EditorSheet } from "./EditorSheet"
