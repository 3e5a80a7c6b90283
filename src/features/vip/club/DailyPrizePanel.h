#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/vip/VipProgressData.h"

namespace features::vip {

// A mark on the scale of the daily prize. "group": pale until it is reached.
class SliderMileStone : public Component {
 public:
  void SetItem(const MilestoneData& mark, bool isReached);

 private:
  Ref<Image> icon = field("icon");
  Ref<Text> count = field("count"), sum = field("sum");
  Ref<CanvasGroup> group = field("group");
};

// The daily prize: the day's bets on their way past the marks. Marks stand where their sums are, but never on one
// another. Data: "mark" (a template), "scale" (what they stand on), "fill", "spacing", "icon", "amount" and "period" of
// what has come together.
class DailyPrizePanel : public Component {
 public:
  void SetData(const std::vector<UserDailySumBet>& days);  // the first counts

  // Where the marks stand on a scale of this width.
  static std::vector<float> Places(const MilestoneProgressData& scale, float width, float spacing);

 private:
  Template mark = field("mark");
  Ref<Object> scale = field("scale"), fill = field("fill");
  float spacing = field("spacing", 110.0f);
  Ref<Image> icon = field("icon");
  Ref<Text> amount = field("amount"), period = field("period");
  std::vector<Ref<SliderMileStone>> marks;
};

}  // namespace features::vip
