#include "slots/kit/prizes/PrizeSymbol.h"

#include "engine/scene/Template.h"
#include "slots/kit/prizes/PrizeGames.h"
#include "slots/kit/respins/RespinReels.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/reels/ReelBase.h"

namespace slots {
namespace {
const Component::Known<PrizeLabel> knownLabel;
const Component::Known<PrizeSymbol> known;
}  // namespace

void PrizeLabel::Show(const PrizeLook& look) {
  canvasGroup->SetAlpha(1);
  Text* text = !look.picture.empty() && picture ? nullptr : look.isJackpot && jackpot ? jackpot : amount;
  for (const Ref<Text>& one : {amount, jackpot})
    if (one) one->SetEnabled(one == text);
  if (picture) picture->SetEnabled(!text);
  if (!text) picture->SetPictureName(look.picture);
  else text->SetText(look.text);
  if (text && text == amount) amount->SetStyle(!look.style.empty() ? look.style : look.isBig ? bigStyle : usualStyle);
  bool isNew = std::exchange(shown, look.text + look.picture) != shown;
  if (isNew && animation && animation->Has("appear")) animation->Play("appear");
}

void PrizeLabel::Beat(bool full) {
  const char* id = full ? "full" : "short";
  if (!animation || !animation->Has(id)) return;
  if (animation->IsPlaying("appear")) animation->Complete("appear");  // else it would stay as small as it is now
  animation->Play(id);
}

void PrizeSymbol::OnCreate() {
  LineSymbol::OnCreate();
  view = GetInParents<SlotView>();
  reel = GetInParents<ReelBase>();
  isOnBoard = GetInParents<RespinReels>();
}

PrizePlace PrizeSymbol::Place() const {
  PrizePlace place{.reel = reel ? reel->ReelIndex() : -1, .isOnBoard = isOnBoard};
  if (auto* lines = dynamic_cast<LineSlotView*>(view.Get())) place.freeSpinKind = lines->FreeSpinKindNow();
  if (auto* games = isOnBoard ? GetInParents<PrizeGames>() : nullptr) place.when = games->Playing();
  if (isOnBoard && reel) {  // the board has a reel for each cell
    const int width = GameConfig()->reelsAmount;
    place.row = place.reel / width;
    place.reel %= width;
  }
  return place;
}

void PrizeSymbol::UpdateData(const SlotIconWithMeta* data) {
  if (label) label->Hide();
  label = nullptr;
  if (!data || !data->SlotIcon) return LineSymbol::UpdateData(data);
  const Prizes& prizes = game->prizes;
  int id = data->SlotIcon->Id;
  bool isPrize = prizes.Has(id), shows = prizes.Shows(id), isTurning = reel && reel->State() == ReelState::Spin;
  Decimal bet = view ? view->PlayedBet() : 0;
  if (bet <= 0) bet = 1;  // nothing was played yet
  SlotIconWithMeta shown = *data;
  std::string& prize = shown.SlotMeta;
  if (prize.empty() && (shows || (isTurning && prizes.IsDrawn(id)))) prize = prizes.Draw(id, bet, Place());
  bool hasOwnPicture = false;
  if (shows) {
    const SlotIcon* plain = GameConfig()->GetIcon(id);
    shown.SlotIcon = game->prizes.IconOf(*plain, prize);
    hasOwnPicture = shown.SlotIcon->Icon != plain->Icon;
  }
  LineSymbol::UpdateData(&shown);
  Icon()->SetAlpha(isPrize ? 1 : othersAlpha);
  if (prize.empty() || prize == Prizes::none || isPrize != shows) return;
  PrizeLook look = prizes.LookOf(prize, bet);
  if (hasOwnPicture && !look.picture.empty()) return;  // the symbol's own picture shows the prize already
  look.isBig |= !isPrize;
  ShowLabel(look, shown);
}

void PrizeSymbol::ShowLabel(const PrizeLook& look, const SlotIconWithMeta& on) {
  Ref<PrizeLabel>& own = labels[look.label];
  if (!own) {
    own = Template(look.label).Build<PrizeLabel>(Host());
    if (own && labelScale != 1) own->Enlarge(labelScale);
  }
  label = own;
  if (!label) return;
  bool isTall = on.SlotIcon->Size == SlotSymbolSizeFlexType::Double && on.SizeType == SlotSymbolSizeType::Single;
  label->Shift({LabelShift(), isTall ? Host()->Size().y * -0.6f : 0});  // a tall symbol is placed by its upper cell
  label->Show(look);
}

void PrizeSymbol::Unload() {
  StopTweenAnimation();
  if (lowAnimation) lowAnimation->Unload();
  label = nullptr;
  for (const auto& [name, one] : std::exchange(labels, {}))
    if (one) one->Host()->Destroy();
}

// A jackpot keeps its own picture while it wins.
bool PrizeSymbol::HasSheet(const SlotIcon& symbol) const {
  const SlotIcon* plain = GameConfig()->GetIcon(symbol.Id);
  if (game->prizes.Has(symbol.Id) && plain && plain->Icon != symbol.Icon) return false;
  return LineSymbol::HasSheet(symbol);
}

void PrizeSymbol::ApplyVisualEffect(bool isOn) {
  LineSymbol::ApplyVisualEffect(isOn);
  if (label) label->Dim(isOn);
}

void PrizeSymbol::ShowWinAnimation(SlotWinLineAnimationType type) {
  LineSymbol::ShowWinAnimation(type);
  if (label && type != SlotWinLineAnimationType::Lazy)
    label->Beat(type == SlotWinLineAnimationType::Full || type == SlotWinLineAnimationType::PrizeFull);
}

}  // namespace slots
