import { useTranslation } from "@/i18n"

export function GoogleButton({ onClick }: { onClick: () => void }) {
  const { t } = useTranslation()
  return (
    <div className="space-y-4">
      <div className="flex items-center gap-3 text-xs text-muted-foreground before:h-px before:flex-1 before:bg-border after:h-px after:flex-1 after:bg-border">
        {t("welcome.or_continue_with")}
      </div>
      <button
        type="button"
        aria-label="Google"
        onClick={onClick}
        className="mx-auto flex size-12 items-center justify-center rounded-full border border-input bg-white transition-transform duration-150 ease-calm hover:scale-105 active:scale-95"
      >
        <svg viewBox="0 0 48 48" className="size-5" aria-hidden="true">
          <path
            fill="#EA4335"
            d="M24 9.5c3.5 0 6.7 1.2 9.2 3.6l6.9-6.9A24 24 0 0 0 2.6 13.2l8 6.2A14.3 14.3 0 0 1 24 9.5Z"
          />
          <path
            fill="#4285F4"
            d="M47 24.6c0-1.6-.2-3.1-.4-4.6H24v9h13a11 11 0 0 1-4.9 7.3l7.7 6c4.6-4.2 7.2-10.4 7.2-17.7Z"
          />
          <path
            fill="#FBBC05"
            d="M10.5 28.6a14.5 14.5 0 0 1 0-9.2l-8-6.2a24 24 0 0 0 0 21.6l8-6.2Z"
          />
          <path
            fill="#34A853"
            d="M24 48c6.5 0 11.9-2.1 15.9-5.8l-7.7-6a14.4 14.4 0 0 1-21.7-7.6l-8 6.2A24 24 0 0 0 24 48Z"
          />
        </svg>
      </button>
    </div>
  )
}
