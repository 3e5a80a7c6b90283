#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "lobby/favorites/FavoriteItem.h"
#include "lobby/games/MaxWinController.h"
#include "lobby/grid/ILobbyPanel.h"
#include "lobby/interfaces/LobbyInterfaces.h"
#include "lobby/stickers/StickerSetter.h"
#include "lobby/tiles/MaxWinContainerShowRule.h"
#include "lobby/tiles/TileDownloads.h"
#include "lobby/tiles/TilePicture.h"

namespace lobby {

NAMED_ENUM(LobbyGameStatus, Normal = 0, Recovery = 1, Locked = 2)

// The picture that a tile shows until its own arrives.
struct LobbyImageSizePair {
  LobbyImagesSizeType sizeType = field("sizeType", LobbyImagesSizeType::singleTile);
  std::string sprite = field("sprite");
  Vec2 size = field("size");  // of the tile
};

// The tile of one game: its picture, title and stickers, and whether it waits for the player, goes on or is closed. A
// tap opens the game's page.
class LobbyGamePanel : public Component, public ILobbyPanel, public IStretchingTile {
 public:
  void Initialize(const LobbyGamePanelData& data, int index) override;
  void UpdateStatus() override;
  PageId GetPanelPageId() const override { return panelPageId; }
  void StandAlone(bool on) override;
  bool IsTall() const override { return imageSizeType == LobbyImagesSizeType::doubleVTile; }

  void UpdateLobbyGameInfo(LobbyGameInfo* info);  // follows it from now on
  void UpdateMaxPot(double maxWin) { maxWinRule.UpdatePriority(PriorityRule::IsMaxValueHigherZero, maxWin > 0); }
  LobbyGameStatus GetLobbyStatus() const { return currentStatus; }
  std::string GetPrettyName(PageId page) const;

  PageId pageIdForLoad{};  // of the game whose look this one wears
  std::shared_ptr<lobby::LobbyGame> LobbyGame;
  std::vector<Ref<Button>> Buttons = field("Buttons");

 private:
  void SetUpGame(const LobbyGamePanelData& data, int index);
  void SetUpButtons(const LobbyGamePanelData& data);
  void SetButtonsInteractable(bool on);
  void SendClick() const;

  // Pictures
  void LoadImage(float delay, bool isReloading);
  Routine LoadPicture(std::string name, float delay, bool isReloading);
  void SetPicture(const std::string& name, const PicturePtr& sprite);
  void OnPictureArrived();
  void OnImageVariantChanged(std::string page);

  // Status
  LobbyGameStatus FindStatus();
  bool HasUnfinishedBet() const;
  void ShowStatus();
  void ShowLocked();
  void ShowBadge();
  void ShowTitle(bool on);
  void ShowRecovery(const std::string& picture);  // empty: not at all
  void SetHighlight(bool on);
  void OnInfoUpdated(LobbyGameInfo*) { UpdateStatus(); }
  void OnMaxWinMode(ShowMaxWinContainer mode);

  Ref<Canvas> stateHolder = field("stateHolder");
  Ref<Text> title = field("title");
  Ref<Image> main = field("main");
  Ref<Object> badges = field("badges");  // above the tile's own button: they have buttons too
  Ref<TilePicture> gameImage = field("gameImage");
  Ref<Image> statusImage = field("statusImage"), recoveryMarker = field("recoveryMarker");
  Ref<Object> comingSoonLabel = field("comingSoonLabel"), recoveryBlock = field("recoveryBlock");
  Ref<StickersContainer> Container = field("Container");
  Ref<FavoriteItem> favoriteItem = field("favoriteItem");
  std::vector<LobbyImageSizePair> defaultBackgrounds = field("defaultBackgrounds");
  int tilesToLoadTogether = field("tilesToLoadTogether");
  float delayBetweenTileGroups = field("delayBetweenTileGroups");
  Effect highlight = field("highlight");  // of the picture while trial spins are offered, or a round waits

  std::shared_ptr<LobbyGameContainer> container;
  Ref<LobbyGameInfo> lobbyGameInfo;
  LobbyImagesSizeType sizeType = LobbyImagesSizeType::singleTile, imageSizeType = sizeType;  // its own; as it stands
  float imageLoadingDelay = 0;
  std::string loadedImageTitle = "Image not loaded";
  MaxWinContainerShowRule maxWinRule{PriorityRule::VendorRemoteConfigAnswer, PriorityRule::IsOpenGame,
                                     PriorityRule::IsMaxValueHigherZero};
  bool isLastAddedGame = false, showTitle = true;
  PageId panelPageId{};
  LobbyGameStatus currentStatus = LobbyGameStatus::Normal;
  std::vector<Sticker> stickers;
  StickerSetter stickerSetter;
  Template trialSpinTemplate;
  Ref<ITrialSpinLobbyItem> trialSpinItem;
  TileImagePtr image;  // that is on its way
  Routine loading;
};

}  // namespace lobby
