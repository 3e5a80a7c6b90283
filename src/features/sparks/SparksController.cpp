#include "core/ControllersManager.h"
#include "engine/scene/Component.h"
#include "features/sparks/Sparks.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "models/ReasonAddSparkModel.h"
#include "shell/pages/IPageNavigator.h"

namespace features::sparks {
namespace {

// While a sparkling slot still earns sparks, the number that the player sees stays as it is. What was won so far is
// kept back until the last bet lets all of it fly to the balance, or the game is left. Answers between two bets name no
// reason.
class SparklingSlotUpdateFilter : public Component, public IMetaMoneyUpdateFilter {
 public:
  void OnStart() override {
    GetModel<PlayerBalanceModel>()->RegisterMetaMoneyUpdateFilter(this);
    if (auto* navigator = GetController<IPageNavigator>())
      navigator->PageChanged.Subscribe(this, [this](IPage*) { isHeld = false; });
  }
  void OnDestroy() override { GetModel<PlayerBalanceModel>()->UnregisterMetaMoneyUpdateFilter(this); }

  bool ShouldPreventUpdate() const override {
    const auto& reason = GetModel<ReasonAddSparkModel>()->ReasonAddMetaMoney;
    ReasonAddData why = reason ? reason->ReasonAddData : ReasonAddData::None;
    if (why == ReasonAddData::SparklingSlot) isHeld = !reason->LastSparklingSlotBet;
    return isHeld && (why == ReasonAddData::SparklingSlot || why == ReasonAddData::None);
  }

  void AdjustBalanceData(const PlayerBalanceData& currentData, PlayerBalanceData& newData) override {
    auto& rates = newData.MetaMoneyBalanceData->metaMoneyBalance;
    auto won = std::ranges::find(rates, Sparks, &ExchangeRate::moneyType);
    if (won == rates.end()) return MQLogger::LogError("newExchangeRate == null or currentExchangeRate == null");
    const auto& current = currentData.MetaMoneyBalanceData;
    Decimal shown = current ? current->GetAmountByType(Sparks) : Decimal();
    newData.MetaMoneyBalanceData->AddOrUpdate(Sparks, won->amount - shown);
    won->amount = shown;
  }

 private:
  mutable bool isHeld = false;
};
const Component::Known<SparklingSlotUpdateFilter> known;

}  // namespace
}  // namespace features::sparks
