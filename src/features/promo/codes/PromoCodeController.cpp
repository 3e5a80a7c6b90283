#include "features/promo/codes/PromoCodeController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "features/promo/CampaignRequests.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/ErrorReaction.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/popups/ReadyPopups.h"
#include "shell/widgets/GeneralPrizeConfig.h"

namespace features::promo {
namespace {

const Component::Known<PromoCodeController> known;
constexpr float pause = 30;  // seconds, after a history that didn't come

Request History() { return Quietly(CampaignRequests::PostHistoryPromo(0, 20)); }

}  // namespace

const char* PromoCodeController::TermOf(const std::string& error) {
  if (error == "already_activated") return "Feature_Promocodes_error_Activated";
  return error == "not_found" ? "Feature_Promocodes_error_NotExist" : "Feature_Promocodes_error_NotVald";
}

void PromoCodeController::OnStart() {
  IPlayer::Current->DemoUpdated.Subscribe(this, [this](bool) { LookUp(); });
  LookUp();
}

// A minute of tolerance: the clocks may differ a little.
void PromoCodeController::Apply(const std::string& code, ILoading* button) {
  if (order.IsUnderway()) return;
  order.waits = {button};
  TriedCode tried{code, ServerNow().AddSeconds(-60).ToUnixMs()};
  unheard.Keep(tried);
  // What it says stays until he has read it.
  order.Send(
      Quietly(CampaignRequests::PostApplyPromo(code)),
      [this, tried](const ReqEvtArgs& answer) {
        std::string error = answer.IsSuccessResponse() ? "" : answer.parsedContent["error"].Text();
        unheard.Tell(tried, [&] {
          if (!error.empty() && !ErrorReaction::Find(answer)) TellRefused(tried.code, error);
          else if (auto said = ReadAnswer<PromoCodeAnswer>(answer)) Tell(*said, tried);
          else TellQuietRefusal(answer);
        });
        LookUp();  // an earlier try may have brought something
      },
      History(),
      [this, tried](const ReqEvtArgs& list) {
        if (auto page = ReadAnswer<HistoryPromoItemData>(list))
          return unheard.Tell(tried, [&] {
            if (!TellFrom(*page, tried)) TellQuietRefusal(list, "PromoCodeLost");
          });
        TellQuietRefusal(list, "PromoCodeLost");
        TriedCode doubted = tried;
        unheard.Change(doubted, [](TriedCode& one) { one.isDoubted = true; });
        LookUp();
      });
  Analytic::Send({"mq_bonus_promocode_start", {{{"promocode", code}}}});
}

// ---- what it has brought

// His session or the client ended before he was told.
void PromoCodeController::LookUp() {
  if (unheard.Left().empty()) return;
  auto again = [this] { CallLater(this, pause, [this] { LookUp(); }, TweenClock::Real); };
  if (order.IsUnderway()) return again();
  history.Ask(History(), [this, again](const ReqEvtArgs& list) {
    auto page = ReadAnswer<HistoryPromoItemData>(list);
    if (!page || order.IsUnderway()) return again();  // it doesn't show yet what another has brought
    for (const TriedCode& tried : unheard.Left()) {
      if (!unheard.IsLeft(tried)) continue;  // told with another try
      unheard.Tell(tried, [&] {
        if (!TellFrom(*page, tried) && !tried.isDoubted) TellQuietRefusal(list, "PromoCodeLost");
      });
    }
  });
}

// The answer got lost, or doesn't say what it did: the player's history tells whether it was applied just now.
bool PromoCodeController::TellFrom(const HistoryPromoItemData& page, const TriedCode& tried) {
  for (const UserPromoCode& one : page.HistoryPromoItems) {
    if (!SameIgnoringCase(one.Code, tried.code) || one.Applied.ToUtc() < DateTime::FromUnixMs(tried.since)) continue;
    if (one.Bonuses.empty()) TellCampaign(one.Code);
    else TellPrizes(one.Bonuses);
    ForgetOtherTries(tried);
    return true;
  }
  return false;
}

void PromoCodeController::Tell(const PromoCodeAnswer& answer, const TriedCode& tried) {
  const auto& own = answer.UserPromocode;
  if (answer.CampaignsData.IsObject()) TellCampaign(own ? own->Code : tried.code);
  else TellPrizes(own ? own->Bonuses : std::vector<PromoPrize>());
  ForgetOtherTries(tried);
}

// A code works once, whichever try it was.
void PromoCodeController::ForgetOtherTries(const TriedCode& told) {
  for (const TriedCode& one : unheard.Left())
    if (SameIgnoringCase(one.code, told.code) && one.since != told.since) unheard.Forget(one);
}

// The casino has credited them already.
void PromoCodeController::TellPrizes(const std::vector<PromoPrize>& won) const {
  bool isShown = false;
  Won.Raise(won, isShown);
  if (isShown) return;
  auto looks = LoadAsset<GeneralPrizeConfig>("config/Prizes");
  std::string text;
  for (const PromoPrize& one : won)
    text += (text.empty() ? "" : "\n") +
            Term(one.Amount == 1 ? looks->GetLabel(one.PrizeType) : looks->GetLabelLot(one.PrizeType)) + ": " +
            GetAmountPrize(one.PrizeType, one.Amount);
  if (auto* popup = ShowPopup(PopupData::Universal, "PromoCodeWon", "", {"PromoCodeTake"})) popup->UpdateMainText(text);
}

void PromoCodeController::TellCampaign(const std::string& code) {
  auto open = WhileAlive(this, [this] {
    if (VisiblePage() == PageId::BonusPage) WantsCampaigns.Raise();
    else OpenPage(PageId::BonusPage);
  });
  auto* popup = ShowPopup(PopupData::Universal, "Promo_NewCampaignPopup_Title", "Promo_NewCampaignPopup_MainText",
                          {"Promo_NewCampaignPopup_Button", open});
  if (popup) popup->UpdateMainText(Format(Term("Promo_NewCampaignPopup_MainText"), code));
}

void PromoCodeController::TellRefused(const std::string& code, const std::string& error) {
  bool isShown = false;
  Refused.Raise(code, error, isShown);
  if (isShown) return;
  if (auto* popup = ShowPopup(PopupData::Universal, "PromoCodeHint", TermOf(error), {"Close"}))
    popup->UpdateTitle(code);
}

}  // namespace features::promo
