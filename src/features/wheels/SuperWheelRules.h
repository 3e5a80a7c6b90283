#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/wheels/GetWheelPopup.h"
#include "features/wheels/WheelPrizeKind.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::wheels {

// A row of a table, or a prize shown large.
class RulePrizeView : public Component {
 public:
  void Init(const WheelPrizeData& prize, Color color);

 private:
  Ref<Image> back = field("back"), icon = field("icon");
  Ref<Text> words = field("words"), description = field("description");
};

// What a ring can give: sums of money from the largest down, then other prizes. A long list is spread evenly over the
// columns; otherwise money has the first. Each is named once. Rows grow smaller until the longest column fits. "row": a
// template; "maxHolderItems": more sums than this need a second column; "colors": of rows, in turn.
class RulePrizeTable : public Component {
 public:
  void Init(const std::vector<WheelConfig>& sectors);

  struct Columns {
    std::vector<std::vector<WheelPrizeData>> lists;
  };
  static Columns Arrange(const std::vector<WheelConfig>& sectors, size_t columns, size_t maxHolderItems);

 private:
  std::vector<Ref<Object>> columns = field("columns");
  Template row = field("row");
  float rowHeight = field("rowHeight", 44.0f), maxHolderHeight = field("maxHolderHeight", 260.0f),
        spacing = field("spacing", 4.0f);
  int maxHolderItems = field("maxHolderItems", 5);
  std::vector<Color> colors = field("colors");
};

// How wheels are earned, and what they can give. "mega", "secret": tables, the last only while there are secret wheels;
// "things": where the large prizes stand; "thing": a template; "thingsBlock": gone when there are none.
class SuperWheelRules : public DefaultSubPage {
 public:
  void Init(const std::vector<WheelConfig>& fortuneSectors, const std::vector<WheelConfig>& superSectors,
            const std::vector<WheelConfig>& secretSectors);

 private:
  void ShowThings(const std::vector<WheelConfig>& sectors);
  Ref<HowGetWheelRule> how = field("how");
  Ref<Object> howHolder = field("howHolder"), things = field("things"), thingsBlock = field("thingsBlock");
  Ref<RulePrizeTable> fortune = field("fortune"), super = field("super"), mega = field("mega"),
                      secret = field("secret");
  Template thing = field("thing");
};

}  // namespace features::wheels
