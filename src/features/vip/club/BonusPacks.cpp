#include "features/vip/club/BonusPacks.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Ratio.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "shell/widgets/GeneralPrizeConfig.h"

namespace features::vip {
namespace {

const Component::Known<BonusPackItemPrefab> pack;
const Component::Known<BonusPacks> packs;

const GeneralPrizeConfig& Prizes() {
  static const auto prizes = LoadAsset<GeneralPrizeConfig>("config/Prizes");
  return *prizes;
}

}  // namespace

void BonusPackItemPrefab::OnCreate() {
  if (button) button->Clicked.Subscribe(this, &BonusPackItemPrefab::OnClick);
}

void BonusPackItemPrefab::SetData(const BonusPackItem& pack) {
  data = pack;
  if (icon) icon->SetPictureName(Prizes().GetSprite(pack.CurrencyType));
  if (name) name->SetText(Upper(Term(Prizes().GetLabel(pack.CurrencyType))));
  if (kind) kind->SetTerm(Prizes().GetLabel(pack.CurrencyType));
  if (amount) amount->SetText(std::to_string(pack.MaxAmount));
  if (progress) {
    progress->SetTerm("VipClub_feature_48");
    progress->SetParameters({pack.AccruedAmount, pack.MaxAmount});
  }
  if (bar) bar->SetValueSilently(Ratio(pack.AccruedAmount, pack.MaxAmount));
}

void BonusPackItemPrefab::SetSelectable(bool isChosen) {
  if (chosen) chosen->SetActive(isChosen);
  if (icon) ScaleTo(icon->Host(), isChosen ? 1.15f : 1.0f, 0.2f).SetEase(Ease::OutBack);
}

void BonusPacks::SetData(std::vector<BonusPackItem> list) {
  SortBy(list, [](const BonusPackItem& one) { return -Prizes().GetValueItem(one.CurrencyType); });
  while (rows.size() < list.size()) {
    auto* made = row.Build<BonusPackItemPrefab>(parent);
    if (!made) return;
    made->BonusPackItemClicked.Subscribe(this, &BonusPacks::Select);
    rows.push_back(made);
  }
  for (size_t i = 0; i < rows.size(); ++i) {
    rows[i]->Host()->SetActive(i < list.size());
    if (i < list.size()) rows[i]->SetData(list[i]);
  }
  if (!detail) return;
  auto same = std::ranges::find(list, selected, &BonusPackItem::CurrencyType);
  if (!list.empty()) Select(rows[same == list.end() ? 0 : static_cast<size_t>(same - list.begin())]);
}

void BonusPacks::Select(BonusPackItemPrefab* one) {
  if (!detail) return;
  selected = one->Data().CurrencyType;
  for (const auto& each : rows) each->SetSelectable(each == one);
  detail->SetData(one->Data());
}

}  // namespace features::vip
