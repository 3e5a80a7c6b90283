#include "slots/kit/prizes/PrizeSymbol.h"

#include "engine/base/Decimal.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<PrizeLabel> knownLabel("PrizeLabel");
const Component::Known<PrizeSymbol> known("PrizeSymbol");
}  // namespace

void PrizeLabel::Show(const std::string& prize, bool isJackpot, bool isBig) {
  canvasGroup->SetAlpha(1);
  Text* shown = isJackpot && jackpot ? jackpot : amount;
  for (Text* text : {amount.Get(), jackpot.Get()})
    if (text) text->SetEnabled(text == shown);
  auto money = isJackpot ? std::nullopt : Decimal::Parse(prize);
  shown->SetText(money ? services::NumberFormatHelper::Instance().GetCurrencyOptionalFormat(*money) : prize);
  if (shown == amount) amount->SetStyle(isBig ? bigStyle : usualStyle);
}

void PrizeLabel::Beat(bool full) {
  if (animation) animation->Play(full ? "full" : "short");
}

void PrizeSymbol::OnCreate() {
  LineSymbol::OnCreate();
  view = GetInParents<SlotView>();
}

void PrizeSymbol::UpdateData(const SlotIconWithMeta* data) {
  const SlotIcon* symbol = data ? data->SlotIcon : nullptr;
  if (!symbol || !game->prizes.Shows(symbol->Id)) {
    LineSymbol::UpdateData(data);
    bool isPrize = symbol && game->prizes.Has(symbol->Id);
    Icon()->SetAlpha(isPrize ? 1 : othersAlpha);
    if (label) label->Hide();
    if (!symbol || isPrize || data->SlotMeta.empty()) return;
    return ShowLabel(data->SlotMeta, false, true, symbol->Size == SlotSymbolSizeFlexType::Double);  // by how much it multiplies
  }
  SlotIconWithMeta shown = *data;
  double bet = view && view->DataStorage() ? view->DataStorage()->Bet() : 0;
  if (bet <= 0) bet = 1;  // nothing was played yet
  if (shown.SlotMeta.empty()) shown.SlotMeta = game->prizes.Draw(bet);
  const std::string& prize = shown.SlotMeta;
  bool isJackpot = game->prizes.IsJackpot(prize);
  shown.SlotIcon = game->prizes.IconOf(*GameConfig()->GetIcon(symbol->Id), prize);
  LineSymbol::UpdateData(&shown);
  Icon()->SetAlpha(1);
  auto written = game->prizes.written.find(prize);
  ShowLabel(written == game->prizes.written.end() ? prize : written->second, isJackpot, game->prizes.Worth(prize, bet) >= static_cast<double>(game->prizes.big) * bet, false);
}

void PrizeSymbol::ShowLabel(const std::string& text, bool isJackpot, bool isBig, bool isTall) {
  if (!label) label = Template(game->prizes.label).Build<PrizeLabel>(Host());
  if (!label) return;
  label->Host()->SetPosition({0, isTall ? Host()->Size().y * -0.6f : 0});  // a tall symbol hangs from its upper cell
  label->Show(text, isJackpot, isBig);
}

void PrizeSymbol::ShowWinAnimation(SlotWinLineAnimationType type) {
  LineSymbol::ShowWinAnimation(type);
  if (label && HasPrize() && type != SlotWinLineAnimationType::Lazy)
    label->Beat(type == SlotWinLineAnimationType::Full || type == SlotWinLineAnimationType::PrizeFull);
}

}  // namespace slots
