#include "features/bonuses/BonusPopups.h"

#include "core/games/GamePicture.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "services/text/MoneyText.h"

namespace features::bonuses {
namespace {

const Component::Known<PopupBonuses> bonuses;
const Component::Known<PopupBonusCardDetails> details;

void Write(Text* text, const std::string& value) {
  if (!text) return;
  text->Host()->SetActive(!value.empty());
  text->SetText(value);
}

}  // namespace

void PopupBonuses::Initialize(int variantId) {
  PopupUniversal::Initialize(variantId);
  UpdateData(BonusLines());
}

void PopupBonuses::UpdateData(const Param& data) {
  BonusLines lines = data.Or(BonusLines());
  Write(amount, lines.amount);
  Write(meaning, lines.meaning);
}

void PopupBonusCardDetails::UpdateData(const Param& data) {
  const auto* bonus = data.Get<BonusInfo>();
  if (!bonus) return;
  Write(percent, Format(Term("BonusesCardPercent"), bonus->Percent()));
  Write(least, MoneyText(bonus->minDepositAmount));
  Write(most, MoneyText(bonus->maxBonusAmount));
  most->Host()->Parent()->SetActive(bonus->maxBonusAmount > 0);
  Write(withdraw, Times(Decimal(bonus->maxWithdrawBonusMultiplier)));
  Write(wager, Times(bonus->wageringNumber));
}

std::string Times(const Decimal& factor) { return Format(Term("BonusesTimes"), AmountText(factor)); }

std::string GamesText(const BonusInfo& bonus) {
  std::vector<std::string> titles;
  for (const std::string& name : bonus.allowedGames) {
    const Game& game = GameOf(name);
    titles.push_back(game ? core::TitleOf(game) : name);
  }
  return titles.empty() ? "" : Format(Term("BonusesOnlyIn"), Join(titles, ", "));
}

std::string ConditionsText(const BonusInfo& bonus) {
  const Decimal most = Decimal(bonus.maxWithdrawBonusMultiplier);
  return Trim((most > 0 ? Format(Term("BonusesMost"), Times(most)) : "") + "\n" + GamesText(bonus));
}

std::string LeftToPlay(const BonusHistoryInfo& account) {
  const Decimal left = std::max<Decimal>(0, account.wageringMinBalance - account.wageringBalance);
  const std::string text = Term("BonusesHistoryInProgressText_02_00") + " " +
                           Format(Term("BonusesHistoryInProgressText_02_01"), MoneyText(left));
  auto end = FindTimeSince1970(account.wageringEndTime);
  if (!end || account.wageringEndTime.empty()) return text;
  return text + " " + Format(Term("BonusesHistoryUntil"), end->Text("dd.MM.yyyy HH:mm"));  // a minute later it is lost
}

IPopup* TellBonus(const char* title, const std::string& text, BonusLines lines) {
  IPopup* popup = ShowPopup(PopupData::Bonuses, title, "BonusesPopupOk", {"BonusesPopupOk"});
  if (!popup) return nullptr;
  popup->isNews = true;
  popup->UpdateMainText(text);
  popup->UpdateData(lines);
  return popup;
}

}  // namespace features::bonuses
