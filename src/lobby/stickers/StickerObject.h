#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "models/lobby/Sticker.h"

namespace lobby {

// A label on a tile: an emblem and a few words. Each time it comes into view its emblem waves, one after the other: never
// do two ask for attention at once.
class StickerObject : public Component {
 public:
  TypeStickers type = field("type", TypeStickers::None);

  void OnFrame() override;
  void SetText(const std::string& textRu, const std::string& textEng);  // that of the player's language
  void SetActive(bool active) { Host()->SetActive(active); }
  void LoadIcon(TypeIconStickers icon);
  void SetBackground(const std::string& sprite);

 private:
  Ref<Text> description = field("description");
  Ref<Image> emblem = field("emblem"), background = field("background");
  bool hasWaved = false;  // since it came into view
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
