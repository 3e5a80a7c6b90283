/*
 * Compares the balance it last stored with the one in the model, hands what came in between to a
 * flyer, and writes the crystals into the top panel. SetTopPanel decides whether the canvas is on,
 * and has to run before UpdateBalance(false), which does nothing while it is off. ShowGains picks
 * the animation by the reason in ReasonAddSparkModel; when a flight with a reason ends, the
 * flyer's event resets that model. The popup gets its amounts from the controller, while the
 * footer reads the balance itself.
 */
#include "features/wallet/MetaMoneyController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Format.h"
#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/PlayerBalanceModel.h"
#include "models/ReasonAddSparkModel.h"
#include "models/balance/Gains.h"
#include "services/popups/ShowPopup.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/toppanel/TopPanelController.h"

namespace features::wallet {
namespace {

const Component::Known<MetaMoneyController> known;
const Component::Known<PopupMetaMoney> popup;
const Component::Known<FooterMetaMoney> footer;

const std::optional<MetaMoneyBalanceData>& Balance() {
  return GetModel<PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
}

bool HasMetaMoney() { return !IsDemo() && Balance() && Balance()->Enabled; }

std::string Sentence(const char* term, const Decimal& amount) {
  return Format(CountedWord(term, CountFor(amount)), NumberFormatHelper::Instance().GetCurrencyTrimFormat(amount));
}

}  // namespace

void MetaMoneyController::OnStart() {
  if (metaMoneyFlyer) metaMoneyFlyer->AnimationWithReasonEnded.Subscribe(this, &MetaMoneyController::OnFlightEnded);
  if (buttonMetaMoney) buttonMetaMoney->Clicked.Subscribe(this, &MetaMoneyController::ShowPopupMetaMoney);
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &MetaMoneyController::OnBalanceUpdated);
  GetModel<LobbyModel>()->ModelUpdated.Subscribe(this, &MetaMoneyController::OnLobbyUpdated);
  IPlayer::Changed.Subscribe(this, &MetaMoneyController::OnPlayerChanged);
  if (IPlayer::Current) IPlayer::Current->DemoUpdated.Subscribe(this, &MetaMoneyController::OnDemoUpdated);
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &MetaMoneyController::OnPageChange);
  SetTopPanel(PageId::None);
  UpdateBalance(false);
}

// ---- what others ask

bool MetaMoneyController::HaveEnoughMoney(MetaCurrency currency, const Decimal& amount) const {
  // An amount equal to the balance is enough: 50 of 50 passes, 51 doesn't. Without a balance the
  // comparison is with a default Decimal.
  return amount <= (Balance() ? Balance()->GetAmountByType(currency) : Decimal());
}

// ---- when it shows

void MetaMoneyController::SetTopPanel(PageId page) {
  canvas->SetEnabled(HasMetaMoney());
  auto* navigator = GetController<IPageNavigator>();
  if (!HasMetaMoney() || !navigator) return;
  // Callers that don't come from a page change pass None and mean the page now open.
  if (page == PageId::None) page = navigator->CurrentPageId();
  if (auto* panel = GetController<TopPanelController>())
    panel->SetActiveHideableItem(FeatureWidgetType::MarketPlace, page != PageId::Marketplace);
}

void MetaMoneyController::OnPageChange(IPage* page) {
  SetTopPanel(page->PageIdentifier());
  if (page->PageIdentifier() == PageId::GameSelector) UpdateBalance(false);
}

void MetaMoneyController::OnDemoUpdated(bool demo) {
  SetTopPanel(PageId::None);
  if (!demo) UpdateBalance(false);
}

// What the next player has isn't a gain over the last one's.
void MetaMoneyController::OnPlayerChanged() {
  // With nothing stored, the next UpdateBalance only takes a snapshot and skips ShowGains. DropAll
  // raises no end event.
  cashedData.reset();
  if (metaMoneyFlyer) metaMoneyFlyer->DropAll();
}

void MetaMoneyController::OnBalanceUpdated() { UpdateBalance(true); }

// ---- what came

void MetaMoneyController::UpdateBalance(bool forceUpdate) {
  // A forced call goes on while the canvas is off, so the snapshot still follows the model. It
  // doesn't switch the canvas on; only SetTopPanel does.
  if (!canvas->IsEnabled() && !forceUpdate) return;
  if (!Balance() || !Balance()->Enabled) return canvas->SetEnabled(false);
  MetaMoneyBalanceData now = *Balance();
  // The new snapshot is stored before the gains are shown, and there is no old one on the first
  // call. So a first balance of 120 only sets the text; 150 after it calls ShowGains with 120 and
  // 150.
  if (auto before = std::exchange(cashedData, now)) ShowGains(*before, now);
  if (amountText)
    amountText->SetText("x" + NumberFormatHelper::Instance().GetStringBigValue(now.GetAmountByType(Crystals)));
}

void MetaMoneyController::ShowGains(const MetaMoneyBalanceData& before, const MetaMoneyBalanceData& now) {
  if (!metaMoneyFlyer) return;
  std::vector<ExchangeRate> gains = Gains(before, now);
  auto& reason = GetModel<ReasonAddSparkModel>()->ReasonAddMetaMoney;
  ReasonAddData why = reason ? reason->ReasonAddData : ReasonAddData::None;
  if (why == ReasonAddData::SparklingSlot || why == ReasonAddData::SparkHunt) {
    bool isLast = reason->LastSparklingSlotBet;
    // Before the last bet of a sparkling slot the held-back amounts replace the difference of the
    // balances, and only positive ones count: 5 and 0 leave 5. A spark hunt and the last bet keep
    // the difference.
    if (why == ReasonAddData::SparklingSlot && !isLast) {
      gains = now.NotUpdatedMetaMoneyBalance;  // held back so far
      std::erase_if(gains, [](const ExchangeRate& rate) { return rate.amount <= 0; });
      if (gains.empty()) return reason->ResetReasonAddData();  // an unfinished play tells its reason once more
    }
    // The flyer gets copies of the reason and of isLast, so the reason can be reset while the
    // flight still runs.
    metaMoneyFlyer->ShowAddSparkMetaMoneyAnimationWithReason(why, gains, Host(), isLast);
    reason->ResetReasonAddData();
  } else {
    // The splash ends later, so its callback looks the reason up again instead of keeping the
    // reference from above.
    metaMoneyFlyer->ShowAddMetaMoneyAnimation(gains, Host(), [] {
      if (auto& shown = GetModel<ReasonAddSparkModel>()->ReasonAddMetaMoney) shown->ResetReasonAddData();
    });
  }
}

void MetaMoneyController::OnFlightEnded() { GetModel<ReasonAddSparkModel>()->ResetModel(); }

// ---- what it is for

void MetaMoneyController::ShowPopupMetaMoney() {
  bool sparks = Remote<bool>(RemoteConfigParam::Sparks);
  IPopup* shown = ShowPopup(PopupData::MetaMoneyPopup, "MetaMoneyPopupTitle",
                            sparks ? "Sparks_Feature_15" : "PartOfDescriptionMetaoneyPopup3", {"BonusesPopupOk"});
  // The cast gives null when no popup came or it is of another class. The click is reported all
  // the same.
  if (auto* popup = dynamic_cast<PopupMetaMoney*>(shown); popup && Balance())
    popup->UpdateUpMainText(Balance()->GetAmountByType(Crystals), Balance()->GetAmountByType(Sparks), sparks);
  Analytic::Send({"mq_marketplace_top_panel_metaMoney_click"});
}

void PopupMetaMoney::UpdateUpMainText(const Decimal& crystals, const Decimal& sparks, bool activeSparks) {
  if (youHaveText) youHaveText->SetText(Sentence("PartOfDescriptionMetaoneyPopup1", crystals));
  if (sparksText) sparksText->SetText(Sentence("Sparks_Feature_25", sparks)).SetActive(activeSparks);
}

// ---- at the foot of a page

void FooterMetaMoney::OnCreate() {
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &FooterMetaMoney::SetPriceImages);
}

// The casino leaves out a currency of which the player has nothing. Sparks aren't shown in every market.
void FooterMetaMoney::SetPriceImages() {
  for (const auto& image : metaMoney) {
    Decimal amount = Balance() ? Balance()->GetAmountByType(image->TypeCurrency()) : Decimal();
    image->SetAmount(amount);
    // Only sparks can hide: at 0 they need the remote flag, at 3 they show without it, while
    // crystals stay even at 0.
    image->SetActive(amount > 0 || image->TypeCurrency() != Sparks || Remote<bool>(RemoteConfigParam::Sparks));
  }
}

}  // namespace features::wallet
