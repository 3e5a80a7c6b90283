#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "api/Asking.h"
#include "engine/scene/Component.h"
#include "features/albums/CollectionView.h"
#include "models/AlbumsModel.h"
#include "play/interfaces/ISlotAlbumController.h"
#include "play/page/GameEvents.h"
#include "play/page/SlotSubPage.h"
#include "play/panel/BetView.h"
#include "play/rules/RulesPages.h"
#include "shell/carousel/PagesCarousel.h"
#include "shell/loading/LoadingOverlay.h"

namespace features::albums {

class GetPuzzlePopup;

// The album of a game, on its root: a button in its bet panel, and a window with a page for each collection. What the
// player has of them is counted at each bet. The first time it opens with its rules. "albums": the configuration;
// "collection": a template; "window": a sub-page.
class SlotAlbumController : public Component, public ISlotAlbumController {
 public:
  void OnCreate() override;
  std::optional<std::vector<int>> GetCurrentIds() const override;
  void ShowNewPicture(std::function<void()> done) override;

  void OnAlbumClicked();

 private:
  void OnGameOpened(const GameOpened& opened);
  void OnGameClosed(const GameClosed& closed);
  void ShowButton(bool on);
  void Init(Decimal bet);
  void Build();
  void Ask(bool isOpening);
  void OnBetChanged(Decimal bet);
  void SetPuzzle();
  void Share(const CollectionConfig& shared, ShareButtonTarget target);
  GameName Name() const;

  Asset<AlbumsConfig> albums = field("albums");
  Template collection = field("collection");
  Ref<SlotSubPage> window = field("window");
  Ref<PagesCarousel> carousel = field("carousel");
  Ref<Object> pages = field("pages");
  Ref<LoadingOverlay> overlay = field("overlay");
  Ref<GetPuzzlePopup> popup = field("popup");

  std::vector<Ref<CollectionView>> collectionsView;
  Ref<Button> albumsButton;
  Ref<BetView> betView;
  Decimal currentBet;  // at which the pages show the pieces
  int albumPage = 0;   // on which it opens
  Question opening{this}, refreshing{this};
};

// Brings the albums of all games once somebody has signed in.
class AlbumsController : public Component {
 public:
  void OnStart() override;

 private:
  void LoadDataFromServer();
  Question question{this};
};

}  // namespace features::albums
