#include "features/vip/club/DailyPrizePanel.h"

#include "engine/base/Format.h"
#include "engine/base/Ratio.h"
#include "services/text/MoneyText.h"
#include "services/text/TimeLib.h"
#include "shell/widgets/GeneralPrizeConfig.h"

namespace features::vip {
namespace {

const Component::Known<SliderMileStone> mark;
const Component::Known<DailyPrizePanel> panel;

std::string PictureOf(PrizeIconType prize) { return LoadAsset<GeneralPrizeConfig>("config/Prizes")->GetSprite(prize); }

}  // namespace

void SliderMileStone::SetItem(const MilestoneData& data, bool isReached) {
  if (icon) icon->SetPictureName(PictureOf(data.PrizeIconType));
  if (count) count->SetText(std::to_string(data.BonusCount));
  if (sum) sum->SetText(MoneyText(data.ValueOnSlider));
  if (group) group->SetAlpha(isReached ? 1 : 0.3f);
}

std::vector<float> DailyPrizePanel::Places(const MilestoneProgressData& scale, float width, float spacing) {
  std::vector<float> places;
  for (const MilestoneData& one : scale.SliderValue) {
    float place = Ratio(one.ValueOnSlider, scale.MaxValueSlider) * width;
    places.push_back(places.empty() ? std::max(place, spacing / 2) : std::max(place, places.back() + spacing));
  }
  float last = width - spacing / 2;  // too many for the scale: they share it
  for (size_t i = places.size(); i-- > 0; last = places[i] - spacing) places[i] = std::min(places[i], last);
  return places;
}

void DailyPrizePanel::SetData(const std::vector<UserDailySumBet>& days) {
  Host()->SetActive(!days.empty());
  if (days.empty() || !scale) return;
  const UserDailySumBet& day = days.front();
  const auto& accumulated = day.AccumulatedCurrency;
  if (icon) icon->SetPictureName(PictureOf(day.BonusCurrencyType));
  if (amount) amount->SetText(std::to_string(accumulated.Amount));
  if (period) {
    period->Host()->SetActive(accumulated.DaysPeriod > 0);
    period->SetTerm("VipClub_feature_29");
    period->SetParameters({accumulated.DaysPeriod, GetLocalizationDay(accumulated.DaysPeriod)});
  }

  layout::Refresh(Host());
  const auto& list = day.MilestoneProgressData.SliderValue;
  float width = std::max(1.0f, scale->Size().x);
  std::vector<float> places = Places(day.MilestoneProgressData, width, spacing);
  while (marks.size() < list.size()) marks.push_back(mark.Build<SliderMileStone>(scale));
  float reached = 0.03f, last = 0;  // shares of the scale
  Decimal lastSum;
  for (size_t i = 0; i < marks.size(); ++i) {
    marks[i]->Host()->SetActive(i < list.size());
    if (i >= list.size()) continue;
    const Decimal& sum = list[i].ValueOnSlider;
    float place = places[i] / width, height = marks[i]->Host()->Rect().anchorMin.y;
    marks[i]->Host()->SetAnchors({place, height}, {place, height});
    marks[i]->SetItem(list[i], day.CurrentAmountBet >= sum);
    if (day.CurrentAmountBet >= lastSum)
      reached = std::max(
          reached,
          Lerp(last, place, day.CurrentAmountBet >= sum ? 1 : Ratio(day.CurrentAmountBet - lastSum, sum - lastSum)));
    last = place;
    lastSum = sum;
  }
  if (!fill) return;
  fill->SetActive(day.CurrentAmountBet > 0);
  fill->SetAnchors({0, 0}, {reached, 1});
}

}  // namespace features::vip
