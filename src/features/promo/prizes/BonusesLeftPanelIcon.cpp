#include "features/promo/prizes/BonusesLeftPanelIcon.h"

#include "core/EventBusController.h"
#include "engine/base/Lists.h"
#include "features/lootboxes/LootBoxCardManager.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/NumberFormatHelper.h"

namespace features::promo {
namespace {
const Component::Known<BonusesLeftPanelIcon> known;
}

BonusCount BonusCount::Of(const std::vector<BonusBalanceType>& kinds) {
  BonusCount count;
  if (const auto& all = GetModel<PlayerBalanceModel>()->PlayerBalance.BonusBalances)
    for (const BonusBalanceData& one : *all) {
      if (!kinds.empty() && !Contains(kinds, one.Currency())) continue;
      count.balance += static_cast<int>(one.Balance());
      count.unseen += static_cast<int>(one.UnconfirmedBalance());
      count.fromCampaigns += static_cast<int>(one.UnconfirmedCampaignsBalance());
    }
  if (auto* boxes = GetController<lootboxes::LootBoxCardManager>())
    for (BonusBalanceType box : {BonusBalanceType::MYSTERY_BOX, BonusBalanceType::SUPER_MYSTERY_BOX})
      if ((kinds.empty() || Contains(kinds, box)) && boxes->StandsOpen(box)) ++count.balance;
  return count;
}

void BonusesLeftPanelIcon::OnStart() {
  GetModel<PlayerBalanceModel>()->BonusBalanceUpdated.Subscribe(this, &BonusesLeftPanelIcon::ShowBalance);
  if (auto* boxes = GetController<lootboxes::LootBoxCardManager>())
    boxes->OpenChanged.Subscribe(this, &BonusesLeftPanelIcon::ShowBalance);
  EventBusController::On<PromoPrizeIncreasedEvent>().Subscribe(this, &BonusesLeftPanelIcon::OnPrize);
  if (auto* button = Get<Button>()) button->Clicked.Subscribe(this, &BonusesLeftPanelIcon::OnClick);
  ShowBalance();
}

void BonusesLeftPanelIcon::ShowBalance() {
  BonusCount count = BonusCount::Of(kinds);
  UpdateData(std::max(0, count.balance + count.unseen - count.fromCampaigns));
}

// Never more than the casino says there are.
void BonusesLeftPanelIcon::OnPrize(const PromoPrizeIncreasedEvent& prize) {
  if (!Contains(kinds, prize.Prize)) return;
  BonusCount count = BonusCount::Of(kinds);
  int landed = currentCount + prize.Count;
  if (landed <= count.balance + count.unseen) return UpdateData(landed);
  MQLogger::LogError("Total bonus count: " + std::to_string(count.balance + count.unseen) +
                     " is less than new count: " + std::to_string(landed));
}

void BonusesLeftPanelIcon::UpdateData(int count) {
  currentCount = count;
  countText->SetText("x" + NumberFormatHelper::Instance().GetFloorKFormat(count));
}

}  // namespace features::promo
