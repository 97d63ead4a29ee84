export { cn } from "./cn"
export { AddButton, Button, type ButtonProps } from "./controls/Button"
export { Input, Label, Textarea } from "./controls/Input"
export { keepFocusWhileSaving } from "./controls/keepFocus"
export { PageDots } from "./controls/PageDots"
export {
  SELECT_NONE_VALUE,
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from "./controls/Select"
export { Switch } from "./controls/Switch"
export { SwitchLine } from "./controls/SwitchLine"
export { Tabs, TabsContent, TabsList, TabsTrigger } from "./controls/Tabs"
export { usePageNames } from "./controls/usePageNames"
export { CanvasErrorBoundary } from "./feedback/CanvasErrorBoundary"
export { ConfirmDialog } from "./feedback/ConfirmDialog"
export { ErrorBoundary, OverlayBoundary } from "./feedback/ErrorBoundary"
export { EmptyState, ErrorState, Notice, Spinner } from "./feedback/States"
export { Toaster } from "./feedback/Toaster"
export {
  buildFieldSpecSchema,
  type FieldSpec,
  type FieldSpecMap,
  type FieldSpecValue,
  type FieldSpecValues,
  fieldSpecDefaults,
  fieldSpecKeys,
} from "./fields/fieldSpec"
export { InfoPopover } from "./fields/InfoPopover"
export { formatFileSize } from "./formatFileSize"
export { isEnter } from "./isEnter"
export { pageAt } from "./pageAt"
export { Badge } from "./surfaces/Badge"
export { BrandIcon, BrandLogo } from "./surfaces/Brand"
export {
  Card,
  CardContent,
  CardDescription,
  CardFooter,
  CardHeader,
  CardTitle,
} from "./surfaces/Card"
export {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogOverlay,
  DialogPortal,
  DialogTitle,
  DialogTrigger,
} from "./surfaces/Dialog"
export { type InfoSection, InfoSheet } from "./surfaces/InfoSheet"
export { keyboardScroll } from "./surfaces/keyboardScroll"
export { ListEnd } from "./surfaces/ListEnd"
export { Menu, MenuContent, MenuItem, MenuTrigger } from "./surfaces/Menu"
export { OptionCard } from "./surfaces/OptionCard"
export { OptionRow } from "./surfaces/OptionRow"
export { PageHeader } from "./surfaces/PageHeader"
export { Panel } from "./surfaces/Panel"
export { Popover, PopoverContent, PopoverTrigger } from "./surfaces/Popover"
export { ScrollArea } from "./surfaces/ScrollArea"
export { SheetContent } from "./surfaces/Sheet"
export { TagNotifSection } from "./surfaces/TagNotifSection"
export { useFocusReturn } from "./surfaces/useFocusReturn"
export { useHeadingFocus } from "./surfaces/useHeadingFocus"
export { useInView } from "./useInView"
export { useIsDarkMode } from "./useIsDarkMode"
