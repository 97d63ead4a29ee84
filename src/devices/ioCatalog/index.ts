export { DEVICE_IO_CATALOG, type DeviceIo } from "./model/catalog"
