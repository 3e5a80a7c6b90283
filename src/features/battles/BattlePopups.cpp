#include "features/battles/BattlePopups.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "features/wallet/PriceImage.h"
#include "services/popups/ShowPopup.h"

namespace features::battles {
namespace {

// The plain one, for questions about a battle.
class PopupBattle : public PopupUniversal {};

const Component::Known<PopupBattle> battle;
const Component::Known<PopupBattleFinishWin> win;
const Component::Known<PopupBattleFinishLose> lose;
const Component::Known<PopupBattleSmsSent> smsSent;

}  // namespace

std::string OutcomeText(const Decimal& won, const Decimal& lost, const Decimal& returned, MetaCurrency currency) {
  const Decimal& sum = won > 0 ? won : lost > 0 ? lost : returned;
  const char* term = won > 0 ? "Battles_Gain" : lost > 0 ? "Battles_Cost" : "Battles_StakeBack";
  return sum > 0 ? Format(Term(term), wallet::RatesText({{sum, currency}})) : "";
}

void ShowBattlePopup(PopupData kind, const Param& result, std::function<void()> leave, const char* button) {
  auto* manager = GetController<IPopupManager>();
  if (!manager) return;
  IPopup* popup = manager->Show(kind);
  popup->EnableButton(1, false);
  popup->UpdateButtonText(0, Term(button));
  popup->UpdateData(result);
  WhenPopupGone(popup, std::move(leave));
}

void PopupBattleFinishWin::Initialize(int variantId) {
  PopupUniversal::Initialize(variantId);
  scoreCounter->SetDefault();
  prizeCounter->SetDefault();
}

void PopupBattleFinishWin::UpdateData(const Param& data) {
  const auto* won = data.Get<BattleFinishWinData>();
  if (!won) return;
  shown = *won;
  profile->SetWidgetFromData(won->AvatarData);
  // With fewer points than the other one had he would wonder.
  why->SetText(won->FinishCode == FinishBattleType::GiveUp ? Term("Battles_WonByGiveUp")
               : IsLate(won->FinishCode)                   ? Term("Battles_WonByTime")
                                                           : "");
  prizeIcon->SetPictureName(PriceLabel::PictureOf(won->Prize.Currency));
  if (prizeWord) prizeWord->SetText(PriceLabel::WordOf(won->Prize.Currency, won->Prize.Amount));
}

void PopupBattleFinishWin::Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) {
  PopupUniversal::Show(showPosition, hidePosition, background);
  if (!shown) return;
  scoreCounter->UpdateValue(0, shown->Score, false);
  prizeCounter->UpdateValue(0, shown->Prize.Amount, false);
  if (shown->Score > 0) confetti->Play();
  crystals->Play();
}

void PopupBattleFinishLose::UpdateData(const Param& data) {
  const auto* lost = data.Get<BattleFinishLoseData>();
  if (!lost) return;
  for (const auto& panel : battlePanels)
    if (panel->Type() == TypeBattlePanel::MyPanel) panel->SetPanel(lost->MyAvatarData, lost->MyScore);
    else panel->SetPanel(lost->OpponentAvatarData, lost->OpponentScore);
  const bool isLate = IsLate(lost->FinishCode);
  UpdateMainText((lost->Winner && isLate ? Term("Battles_LostByTime") + "\n" : "") + lost->Outcome);
  crownWinner->SetActive(lost->Winner);
  UpdateTitle(Term(lost->Winner ? "Battles_Feature_60" : isLate ? "Battles_TimeIsUp_title" : "Battles_Feature_73"));
}

void PopupBattleSmsSent::SetTimer(DateTime expiredAt) {
  timer->Completed.Subscribe(this, &PopupBattleSmsSent::OnExpired);
  timer->Init(expiredAt);
  timer->StartCountdown();
}

}  // namespace features::battles
