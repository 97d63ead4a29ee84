export { FormattedText } from "./FormattedText"
