#pragma once
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/ObjectPool.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "features/sparks/SparksData.h"

namespace features::sparks {

// The slots that sparkle in this period, in two rows; the first that the player hasn't played yet is in sight. A tap
// opens one. "tile": a template.
class GamesWithSparksPart : public Component {
 public:
  void OnCreate() override;
  void SetData(const std::vector<GameWithSparksData>& games);

 private:
  Routine ShowFirstUnplayed();
  Ref<Object> parentTop = field("parentTop"), parentBottom = field("parentBottom");
  Ref<ScrollView> scroll = field("scroll");
  Template tile = field("tile");
  std::unique_ptr<ObjectPool> pool;
  std::vector<Ref<Object>> tiles;
  std::vector<GameWithSparksData> shown;
};

// One of them. Played in this period, it is dim and takes no taps.
class GameWithSparksTemplate : public Component {
 public:
  void OnCreate() override;
  void SetTemplate(const GameWithSparksData& game);

 private:
  void OnClick();
  Ref<Text> labelSlot = field("labelSlot");
  Ref<Image> image = field("image");
  Ref<CanvasGroup> generalCanvasGroup = field("generalCanvasGroup");
  GameWithSparksData game = Default<GameWithSparksData>();
};

}  // namespace features::sparks
