// No page uses it yet.
#pragma once
#include <map>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

namespace slots {

// Marks behind the symbols of a board. Each has a tier, and may have a multiplier. They stay while the symbols change.
class CascadeCellModifierLayer : public Component {
 public:
  void SetTier(int reel, int cell, int tier);
  void Upgrade(int reel, int cell) { SetTier(reel, cell, GetTier(reel, cell) + 1); }
  void SetMultiplier(int reel, int cell, int value);  // also marks the cell, if it has no mark yet
  int GetTier(int reel, int cell) const { return Of(reel, cell).tier; }
  int GetMultiplier(int reel, int cell) const { return Of(reel, cell).multiplier; }
  void Clear(int reel, int cell);
  void ClearAll();
  void RefreshPositions();  // call it when the board has moved

 private:
  struct Mark {
    int tier = 0, multiplier = 0;
    Ref<Object> tile;
  };
  Mark Of(int reel, int cell) const;
  bool IsOnBoard(int reel, int cell) const;
  void Show(int reel, int cell, Mark mark);

  Template tile = field("tile");                        // a picture with a "Label"
  std::vector<Color> tierColors = field("tierColors");  // none: three greens
  int maxTier = field("maxTier", 3);
  std::map<std::pair<int, int>, Mark> marks;  // by reel and cell
};

}  // namespace slots
