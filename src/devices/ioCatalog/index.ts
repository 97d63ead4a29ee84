export { DEVICE_IO_CATALOG, type DeviceIo, type DeviceIoPoint } from "./model/catalog"
