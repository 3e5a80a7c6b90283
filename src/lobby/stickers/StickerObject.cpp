#include "lobby/stickers/StickerObject.h"

#include "engine/data/Localization.h"

namespace lobby {
namespace {
const Component::Known<StickerObject> known("StickerObject");
}

void StickerObject::SetText(const std::string& textRu, const std::string& textEng) {
  bool russian = Localization::Instance().LanguageCode() == "ru" || textEng.empty();
  if (description) description->SetText(russian ? textRu : textEng);
}

void StickerObject::LoadIcon(TypeIconStickers icon) {
  if (!emblem) return;
  emblem->Host()->SetActive(icon != TypeIconStickers::None);
  if (icon != TypeIconStickers::None) emblem->SetPictureName("stickers/" + NameOf(icon));
}

void StickerObject::SetBackground(const std::string& sprite) {
  if (background) background->SetPictureName(sprite);
}

std::string CustomStickerTypeGeneralConfig::GetSpriteCustomType(ColorCustomSticker color) const {
  auto found = std::ranges::find(customStickerTypes, color, &CustomStickerTypeConfig::Type);
  if (found != customStickerTypes.end()) return found->Sprite;
  LogInfo("Can't find Sprite by type " + NameOf(color));
  return customStickerTypes.empty() ? "" : customStickerTypes.front().Sprite;
}

}  // namespace lobby
