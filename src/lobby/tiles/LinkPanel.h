#pragma once
#include <functional>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "lobby/grid/ILobbyPanel.h"
#include "lobby/stickers/StickerSetter.h"

namespace lobby {

// A tile that stands among the games and leads elsewhere, to its own page for a start. Guests are asked to sign in
// first. "button": left out: the tile itself.
class LinkPanel : public Component, public ILobbyPanel {
 public:
  void OnCreate() override;
  void Initialize(const LobbyGamePanelData& data, int index) override;
  void UpdateStatus() override {}
  PageId GetPanelPageId() const override { return panelPageId; }

 protected:
  virtual void OnClick();
  virtual void Open();
  Ref<Button> button = field("button");
  PageId panelPageId{};
  LobbyImagesSizeType sizeType = LobbyImagesSizeType::singleTile;

 private:
  Ref<StickersContainer> stickersContainer = field("stickersContainer");
  StickerSetter stickerSetter;
  std::function<bool()> isClickable;
};

}  // namespace lobby
