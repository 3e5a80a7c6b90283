#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "models/lobby/Sticker.h"

namespace lobby {

// A label on a tile: an emblem and a strip with a few words. Each time it comes into view its emblem plays, one after
// the other: never do two ask for attention at once. As a tile comes in from the right, the strip still hides and then
// slides out beside the emblem; at rest it always shows. "strip": what slides.
class StickerObject : public Component {
 public:
  TypeStickers type = field("type", TypeStickers::None);

  void OnFrame() override;
  void SetText(const std::string& textRu, const std::string& textEng);  // that of the player's language, in two lines
  void SetActive(bool active) { Host()->SetActive(active); }
  void LoadIcon(TypeIconStickers icon);
  void SetBackground(const std::string& sprite);

 private:
  Ref<Text> description = field("description");
  Ref<Image> emblem = field("emblem"), background = field("background");
  Ref<Object> strip = field("strip");

  void Animate(bool isSeen);
  PicturePtr idle, active;  // at rest; a sheet of frames
  std::optional<double> activeSince;
  double restsUntil = 0;  // since it has played

  void CheckCenter(float x);
  void Slide(bool out);
  Tween slide;
  float lastX = 0, stripHome = 0;
  double movedAt = -1;
  bool isOut = false;
};

// The background of a sticker of the casino's own, by its colour. The first serves for unknown ones.
struct CustomStickerTypeConfig {
  ColorCustomSticker Type = field("Type", ColorCustomSticker::Purple);
  std::string Sprite = field("Sprite");
};
struct CustomStickerTypeGeneralConfig {
  std::vector<CustomStickerTypeConfig> customStickerTypes = field("customStickerTypes");
  std::string GetSpriteCustomType(ColorCustomSticker color) const;
};

}  // namespace lobby
