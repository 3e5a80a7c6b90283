#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace services {

NAMED_ENUM(NotificationAnimationCategory, IMAGE = 0, BLACK = 1, DEFAULT = 2)

// How a notification of one category looks: pictures by name, colours, and the widths of its blurred half.
struct NotificationCategory {
  NotificationAnimationCategory category = field("category", NotificationAnimationCategory::DEFAULT);
  std::string popUpBackground = field("popUpBackground");
  Vec2 resolutionBG = field("resolutionBG");
  Color halfImage = field("halfImage", Color{});
  Color mainText = field("mainText", Color{});
  Color closeButton = field("closeButton", Color{});
  Color infoButton = field("infoButton", Color{});
  Color infoTextColor = field("infoTextColor", Color{});
  std::string halfMaterial = field("halfMaterial");
  std::string halfSprite = field("halfSprite");
  float blurHalfWidth = field("blurHalfWidth");
  float blurFullWidth = field("blurFullWidth");
};

struct NotificationAnimationSettings {
  std::vector<NotificationCategory> animationData = field("animationData");
  std::string backButtonInfo = field("backButtonInfo");
  std::string backButtonArrow = field("backButtonArrow");

  const NotificationCategory* GetCategoryData(NotificationAnimationCategory category) const {
    auto found = std::ranges::find(animationData, category, &NotificationCategory::category);
    return found == animationData.end() ? nullptr : &*found;
  }
};

}  // namespace services
