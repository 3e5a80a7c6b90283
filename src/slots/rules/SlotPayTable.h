#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "slots/config/SlotGameConfig.h"

namespace play {
class RulesBetPagePresenter;
}

namespace slots {

// The pay table of a slot. It has a card for each symbol, with a line for each number of them that wins. The amounts
// are those that the casino has sent for the current bet.
class SlotPayTable : public Component {
 public:
  void OnCreate() override;
  void OnFrame() override;

 private:
  void OnInitPaytable();
  void AddCard(const SlotIcon& symbol, int column, const std::vector<Decimal>& wins);
  int Level() const;  // of play, which a game may let the player choose

  Asset<SlotGameConfig> config = field("config");
  Asset<SlotGameConfig> also = field("also");  // of a smaller game inside this one, whose symbols stand at the end
  Template card = field("card");               // holds "Icon" and "Wins"
  std::string win = field("win");              // one line of "Wins": the template's name
  Ref<RulesBetPagePresenter> presenter;
  Vec2 cell;
  int level = 0;
};

}  // namespace slots
