#include "features/promo/prizes/PromoItemPrizeLevel.h"

#include <ranges>

#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "shell/widgets/GeneralPrizeConfig.h"

namespace features::promo {
namespace {
const Component::Known<PromoItemPrize> item;
const Component::Known<PromoItemPrizeLevel> known;

// The last one stands first.
PromoItemPrizeLevel::Line LineOf(const std::vector<PromoCampaignPrize>& prizes) {
  PromoItemPrizeLevel::Line line;
  for (const auto& one : std::views::reverse(prizes))
    line.emplace_back(IconOf(one.PrizeType), "x" + std::to_string(one.Count));
  return line;
}
}  // namespace

PrizeIconType IconOf(BonusBalanceType prize) {
  switch (prize) {
    case BonusBalanceType::WHEEL_OF_FORTUNE:
      return PrizeIconType::WheelOfFortune;
    case BonusBalanceType::SUPER_WHEEL:
      return PrizeIconType::SuperWheel;
    case BonusBalanceType::SECRET_WHEEL:
      return PrizeIconType::SecretWheel;
    case BonusBalanceType::MYSTERY_BOX:
      return PrizeIconType::MysteryBox;
    case BonusBalanceType::SUPER_MYSTERY_BOX:
      return PrizeIconType::SuperMysteryBox;
    case BonusBalanceType::CRYSTAL:
      return PrizeIconType::MetaCrystal;
    case BonusBalanceType::None:
      break;
  }
  return PrizeIconType::None;
}

std::string NamesOf(const PromoItemPrizeLevel::Line& prizes) {
  static const auto looks = LoadAsset<GeneralPrizeConfig>("config/Prizes");
  std::vector<std::string> names;
  for (const auto& [type, amount] : prizes)
    if (type != PrizeIconType::None)
      names.push_back(Term(amount == "x1" ? looks->GetLabel(type) : looks->GetLabelLot(type)));
  return Join(names, " + ");
}

std::string NamesOf(const std::vector<PromoCampaignPrize>& prizes) { return NamesOf(LineOf(prizes)); }

void PromoItemPrize::Show(PrizeIconType type, const std::string& amount) {
  picture = LoadAsset<GeneralPrizeConfig>("config/Prizes")->GetSprite(type);
  image->SetPictureName(picture);
  count->SetText(amount);
}

void PromoItemPrizeLevel::OnCreate() {
  if (detailsButton) detailsButton->Clicked.Subscribe(this, &PromoItemPrizeLevel::ToggleDetails);
}

void PromoItemPrizeLevel::UpdateData(std::vector<PromoCampaignPrize> prizes) {
  prizeData = std::move(prizes);
  int all = 0;
  for (const auto& one : prizeData) all += one.Count;
  if (total) total->SetText("x" + std::to_string(all));
  Show(LineOf(prizeData));
}

void PromoItemPrizeLevel::Show(const Line& prizes) {
  while (items.size() < prizes.size()) items.push_back(prize.Build<PromoItemPrize>(row));
  float width = 0;
  for (size_t i = 0; i < items.size(); ++i) {
    items[i]->Host()->SetActive(i < prizes.size());
    if (i >= prizes.size()) continue;
    items[i]->Show(prizes[i].first, prizes[i].second);
    width += items[i]->Host()->Size().x;
  }
  isBox = box && std::ssize(prizes) > most;
  if (box) box->Host()->SetActive(isBox);
  sliding.Kill();
  ShowDetails(false);
  float room = Host()->Size().x;
  row->SetScale(slides ? 1 : std::min(1.0f, room / std::max(width, 1.0f)));
  row->SetPosition({0, row->Rect().position.y});
  if (!slides || width <= room) return;
  float way = width - room + 10;
  row->SetPosition({way / 2, row->Rect().position.y});
  sliding = MoveXTo(row, -way / 2, way / slideSpeed).SetEase(Ease::InOutSine).SetLoops(-1, Loops::Yoyo);
  if (!Host()->IsShown()) sliding.Pause();
}

bool PromoItemPrizeLevel::Open() {
  if (!isBox) return false;
  ShowDetails(true);
  closing.Kill();  // by whoever opened it
  return true;
}

void PromoItemPrizeLevel::ShowDetails(bool open) {
  isOpen = open;
  closing.Kill();
  row->SetActive(open || !isBox);
  if (box) box->SetAlpha(open ? 0 : 1);
  if (!open) return;
  row->SetPosition({0, -24});
  MoveYTo(row, 0, 0.25f).SetEase(Ease::OutBack);
  closing = CallLater(this, autoCloseDelay, [this] { ShowDetails(false); });
}

}  // namespace features::promo
