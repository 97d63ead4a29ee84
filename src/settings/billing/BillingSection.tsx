import { ConsentCard } from "./ConsentCard"
import { CreditsBalanceCard } from "./CreditsBalanceCard"
import { CreditsHistoryList } from "./CreditsHistoryList"

export function BillingSection() {
  return (
    <div data-testid="billing-section" className="flex flex-col gap-6">
      <CreditsBalanceCard />
      <ConsentCard />
      <CreditsHistoryList />
    </div>
  )
}
