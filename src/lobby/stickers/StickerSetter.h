#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "lobby/stickers/StickerObject.h"

namespace lobby {

// The place for stickers on a tile, and the templates they are made from. A tile has at most one of each type; those
// that are no longer wanted rest here.
class StickersContainer : public Component {
 public:
  void Init() { instantiateStickers.clear(); }
  StickerObject* GetStickerType(TypeStickers type);  // of this tile, made when it is wanted for the first time
  const std::vector<Ref<StickerObject>>& InstantiateStickers() const { return instantiateStickers; }
  const CustomStickerTypeGeneralConfig& CustomConfig() const { return customConfig; }

 private:
  std::vector<std::pair<TypeStickers, Template>> stickerTypes = field("stickerTypes");
  Template customSticker = field("customSticker");
  CustomStickerTypeGeneralConfig customConfig = field("customConfig");
  std::vector<Ref<StickerObject>> instantiateStickers;
};

// Shows exactly the stickers that a tile has now.
class StickerSetter {
 public:
  void InitStickers(StickersContainer* container) { container->Init(); }
  void SetSticker(StickersContainer* container, const std::vector<Sticker>& stickers);
};

}  // namespace lobby
