#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// Arranges the objects below its own differently in portrait. The template names them by their paths from here:
//   "rects"  their places and sizes in portrait; what a rect leaves out stays as in landscape
//   "short"  other rects for screens that are hardly twice as high as wide, where a game's panel would reach its reels
//   "hide"   objects that aren't shown in portrait
//   "show"   objects that are shown only in portrait
//   {"is": "PortraitLayout", "hide": ["Ribbon"],
//    "rects": {"Plate": {"size": [680, 200]}, "Plate/Spin": {"position": [0, 40]}}}
class PortraitLayout : public Component {
 public:
  void OnCreate() override;
  // Arranges an object whose rectangles in portrait are calculated by the caller: `onShort` is for short screens.
  void Add(Object* object, const RectTransform& usual, const RectTransform& onShort);
  // True if any PortraitLayout arranges the object, or has done so in portrait.
  static bool IsArranged(const Object* object) { return RecordOf(object, true); }
  static bool IsShort();  // true in portrait if the screen is hardly twice as high as wide

 private:
  // The rectangles of an object in landscape and in portrait.
  struct Placed {
    Ref<Object> object;
    RectTransform landscape, portrait;
  };
  // Finds who arranges the object. With `isOver`, records from before the phone was turned to landscape count, too.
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
