#include <optional>

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/prefs/CustomPrefsManager.h"
#include "core/time/ServerClock.h"
#include "engine/data/Localization.h"
#include "engine/scene/Component.h"
#include "features/sparks/LastRaffle.h"
#include "features/sparks/Sparks.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "models/ReasonAddSparkModel.h"
#include "services/popups/ShowPopup.h"
#include "services/popups/WhenPopupShown.h"
#include "services/text/NumberFormatHelper.h"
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

// Tells in the lobby what the last raffle brought, so that nobody wonders where his crystals come from: asks as the
// player comes, and whenever he has more of them.
class RaffleTeller : public Component {
 public:
  void OnStart() override {
    IPlayer::Changed.Subscribe(this, [this] {
      crystals.reset();
      isTelling = false;
    });
    GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &RaffleTeller::Look);
    if (auto* navigator = GetController<IPageNavigator>())
      navigator->PageChanged.Subscribe(this, [this](IPage*) { Look(); });
    Look();  // the lobby may have opened before
  }

 private:
  void Look() {
    auto* navigator = GetController<IPageNavigator>();
    const auto& money = GetModel<PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
    if (IsDemo() || !money || !navigator || navigator->CurrentPageId() != PageId::GameSelector) return;
    Decimal now = money->GetAmountByType(Crystals);
    bool isMore = !crystals || now > *crystals;
    crystals = now;
    if (!isMore) return;
    auto& prefs = CustomPrefsManager::Instance();
    std::string since = prefs.GetPref(lastVisit, "", PrefsDataType::Custom),
                today = ServerNowLocal().Text("yyyy-MM-dd");
    // What he hasn't read yet is still to be told at his next visit.
    auto come = [this, today](bool hasHeardAll) {
      if (hasHeardAll) CustomPrefsManager::Instance().SetPrefValue(lastVisit, today, PrefsDataType::Custom);
      else crystals.reset();  // the next visit to the lobby asks again
    };
    if (since.empty()) return come(true);
    lastRaffle.Ask([this](const WinPopupSparksData& data) { Tell(data); }, since, come);
  }
  void Tell(const WinPopupSparksData& data) {
    if (isTelling) return;
    IPopup* popup = ShowPopup(PopupData::Universal, "SparksWonTitle", "Sparks_Feature_17", {"SparksWonOk"});
    if (!popup) return;
    std::string prize = NumberFormatHelper::Instance().GetCurrencyTrimFormat(data.Prize.Amount);
    popup->UpdateMainText("<size=130%>" + prize + " " + LastRaffle::ForWhat(data) + "</size>\n" +
                          LastRaffle::WhichOne(data) + "\n" + Term("SparksWhat"));
    isTelling = true;
    WhenPopupShown(popup, [data] { LastRaffle::SetTold(data); });
    WhenPopupGone(popup, WhileAlive(this, [this] { isTelling = false; }));
  }

  static constexpr const char* lastVisit = "SparksLastVisit";
  LastRaffle lastRaffle{this};
  std::optional<Decimal> crystals;  // as the player last saw them in the lobby
  bool isTelling = false;           // the popup waits or is shown
};
const Component::Known<RaffleTeller> teller;

}  // namespace
}  // namespace features::sparks
