#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "lobby/favorites/FavoriteItem.h"
#include "lobby/grid/ILobbyPanel.h"
#include "lobby/interfaces/LobbyInterfaces.h"
#include "lobby/stickers/StickerSetter.h"
#include "lobby/tiles/TileDownloads.h"
#include "lobby/tiles/TilePicture.h"

namespace lobby {

// A game of two looks: wide tiles show both. In LobbyGameContainer.json it is a record with a "DoubleTemplate".
struct LobbyGameDoubleSkin : LobbyGame {
  Template DoubleTemplate = field("DoubleTemplate");
  LobbyImages ImagesListLeftPart = field("ImagesListLeftPart"), ImagesListRightPart = field("ImagesListRightPart");
  core::PageId LeftPartPageId = field("LeftPartPageId"), RightPartPageId = field("RightPartPageId");

  const Template& TemplateFor(LobbyImagesSizeType size) const override {
    return size == LobbyImagesSizeType::doubleHTile ? DoubleTemplate : UiTemplate;
  }
  std::vector<std::string> PictureNames(LobbyImagesSizeType size, std::string_view variant) const override;
};

// One half. "badges": where that of trial spins stands.
class LobbyGameDoubleSkinPanelPart : public Component {
 public:
  void Initialize(const LobbyGame& game, PageId skinPage, const LobbyImages& images,
                  const std::function<bool()>& isClickable);
  void SetOpen(bool isOpen, bool showsTitle, const Effect& look);
  void ShowTrial(const LobbyGame& game, const LobbyGameInfo& info, bool isOffered);

 private:
  void LoadImage(const LobbyImages& images);
  std::string PrettyName() const;
  Ref<Text> title = field("title");
  Ref<TilePicture> gameImage = field("gameImage");
  Ref<Button> button = field("button");
  Ref<FavoriteItem> favoriteItem = field("favoriteItem");
  Ref<Object> badges = field("badges");
  PageId skinPageId{};
  TileImagePtr image;
  Ref<ITrialSpinLobbyItem> trialSpinItem;
};

// The tile of both: each half opens the game in its own look, is a favourite of its own and offers trial spins.
// "recoveryState": objects; "highlight": of the pictures, while the game waits for the player or offers trial spins.
class LobbyGamePanelDoubleSkin : public Component, public ILobbyPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int index) override;
  void UpdateStatus() override;
  PageId GetPanelPageId() const override { return panelPageId; }
  void EnableTile() override {}
  void DisableTile() override {}
  const LobbyGame* Game() const { return game.get(); }
  void UpdateLobbyGameInfo(LobbyGameInfo* info);

 private:
  void OnInfoUpdated(LobbyGameInfo*) { UpdateStatus(); }
  Ref<LobbyGameDoubleSkinPanelPart> leftPanelPart = field("leftPanelPart"), rightPanelPart = field("rightPanelPart");
  Ref<Object> lockedState = field("lockedState"), recoveryState = field("recoveryState");
  Ref<StickersContainer> stickersContainer = field("stickersContainer");
  Effect highlight = field("highlight");
  StickerSetter stickerSetter;
  std::shared_ptr<LobbyGame> game;
  Ref<LobbyGameInfo> lobbyGameInfo;
  PageId panelPageId{};
};

}  // namespace lobby
