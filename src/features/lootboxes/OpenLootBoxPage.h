#pragma once
#include <vector>

#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LargestCells.h"
#include "features/lootboxes/CardSurprise.h"
#include "shell/pages/DefaultPage.h"

namespace features::lootboxes {

// A box is opened: it bursts, its prizes are dealt on cards, and the player turns them, or all at once. What lies above
// a round of cards follows in the next. "card": a template; "table": where cards lie; "take": buttons; "note": that
// something is sent; "nothing": where there are no prizes; "cards": in a round; "delay": before each card flies;
// "step": of the fan.
class OpenLootBoxPage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  Routine CoOpen(std::vector<OutputLootBoxAnswer> prizes);
  void Clear();
  void Arrange();
  LargestCells Grid(int count) const;  // where so many of them lie, and how large
  Vec2 PlaceOf(int index, int count) const;
  bool IsEveryCardOpen() const;
  void FanOut();
  void OpenAllCard();
  void FinishLootBox();

  Ref<SurpriseBoxAnim> box = field("box");
  Template card = field("card");
  Ref<Object> table = field("table");
  Ref<Button> openAll = field("openAll"), take = field("take");
  Ref<CanvasGroup> note = field("note"), nothing = field("nothing");
  int amount = field("cards", 5), dealt = 0;
  float delay = field("delay", 1.5f), durationFly = field("durationFly", 0.5f), radius = field("radius", 1300.0f),
        step = field("step", 10.0f);
  std::vector<Ref<CardSurprise>> cards;
  BonusBalanceType currentType = BonusBalanceType::None;
  int visit = 0;
  Routine opening;
};

}  // namespace features::lootboxes
