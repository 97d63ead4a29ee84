export { writtenDate } from "./dates"
export { withDecimals } from "./decimals"
export { hasTexts, textsReady } from "./instance"
export { i18n, type TextKey, type Translate, tKey, useTranslation } from "./translate"
