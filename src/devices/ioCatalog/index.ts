export { DEVICE_IO_CATALOG } from "./model/catalog"
