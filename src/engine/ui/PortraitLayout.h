#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// Another arrangement of the same objects while the screen stands upright. Data, by their paths from here: "rects" (as
// in templates; what isn't said stays), "hide", and "show" for what is only there then. "short" are other rects where
// the screen is hardly twice as high as wide, and the panel of a game reaches up to its reels.
//   {"is": "PortraitLayout", "rects": {"Plate": {"size": [680, 200]}, "Plate/Spin": {"position": [0, 40]}}, "hide": ["Ribbon"]}
class PortraitLayout : public Component {
 public:
  void OnCreate() override;
  void Add(Object* object, const RectTransform& usual,
           const RectTransform& onShort);  // rectangles worked out elsewhere
  // By anybody, now or when it last stood upright.
  static bool IsArranged(const Object* object) { return RecordOf(object, true); }
  static bool IsShort();  // the screen stands upright, and is hardly twice as high as wide

 private:
  // How something stands in either arrangement.
  struct Placed {
    Ref<Object> object;
    RectTransform landscape, portrait;
  };
  // `isOver`: also while the screen lies again.
  static const Placed* RecordOf(const Object* object, bool isOver = false);
  void Arrange();
  static void LayDown(const Placed& placed);
  void Place(Object* object, const RectTransform& rect);
  void PlaceAll(const std::vector<std::pair<std::string, Json>>& all);
  std::vector<std::pair<std::string, Json>> rects = field("rects"), shortRects = field("short");
  std::vector<std::string> hide = field("hide"), show = field("show");
  std::vector<Placed> placed;
  struct Added {
    Ref<Object> object;
    RectTransform usual, onShort;
  };
  std::vector<Added> added;
  bool isPortrait = false, isShort = false;
};

}  // namespace engine
