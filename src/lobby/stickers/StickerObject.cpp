#include "lobby/stickers/StickerObject.h"

#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UIExtensions.h"

namespace lobby {
namespace {
const Component::Known<StickerObject> known("StickerObject");
constexpr float waveTime = 0.14f;
}

void StickerObject::OnFrame() {
  static double nextWave = 0;
  Object* moved = emblem ? emblem->Host() : nullptr;
  bool isSeen = moved && moved->IsActiveInTree() && IsFullyVisible(moved);
  if (!isSeen) hasWaved = false;
  if (!isSeen || hasWaved || (Time().real < nextWave && Time().real > nextWave - 60)) return;
  hasWaved = true;
  nextWave = Time().real + waveTime * 5;
  Sequence wave(moved);
  for (float angle : {16.0f, -12.0f, 7.0f, 0.0f}) wave.Append(RotateTo(moved, angle, waveTime).SetEase(Ease::InOutSine));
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
  MQLogger::Log("Can't find Sprite by type " + NameOf(color));
  return customStickerTypes.empty() ? "" : customStickerTypes.front().Sprite;
}

}  // namespace lobby
