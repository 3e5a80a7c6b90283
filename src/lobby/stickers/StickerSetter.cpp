/*
 * Keeps a tile's stickers in step with the list it is given. SetSticker first hides those whose
 * type is not wanted, then fetches the others through GetStickerType, which reuses an earlier
 * object of that type or builds one, and fills and shows them.
 */
#include "lobby/stickers/StickerSetter.h"

namespace lobby {
namespace {
const Component::Known<StickersContainer> known;
}

StickerObject* StickersContainer::GetStickerType(TypeStickers type) {
  for (const auto& sticker : instantiateStickers)
    if (sticker && sticker->type == type) return sticker;
  auto found = std::ranges::find(stickerTypes, type, &std::pair<TypeStickers, Template>::first);
  if (type != TypeStickers::Custom && found == stickerTypes.end()) {
    MQLogger::LogError("Can't Find Sticker with Type " + NameOf(type));
    return nullptr;
  }
  // A custom sticker has its own template and needs no entry in the list, so "found" is read only
  // for the other types.
  auto* made = (type == TypeStickers::Custom ? customSticker : found->second).Build<StickerObject>(Host());
  if (!made) return nullptr;
  // The lookup above goes by this field; without it, the next call would build a second sticker.
  made->type = type;
  instantiateStickers.push_back(made);
  return made;
}

void StickerSetter::SetSticker(StickersContainer* container, const std::vector<Sticker>& stickers) {
  for (const auto& shown : container->InstantiateStickers())
    if (shown && std::ranges::find(stickers, shown->type, &Sticker::TypeSticker) == stickers.end())
      shown->SetActive(false);
  for (const Sticker& sticker : stickers) {
    StickerObject* object = container->GetStickerType(sticker.TypeSticker);
    if (!object) continue;
    object->SetText(sticker.Description, sticker.DescriptionEng);
    object->LoadIcon(sticker.TypeIcon);
    if (sticker.TypeSticker == TypeStickers::Custom)
      object->SetBackground(container->CustomConfig().GetSpriteCustomType(sticker.ColorCustom));
    object->SetActive(true);
  }
}

}  // namespace lobby
