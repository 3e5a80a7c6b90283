#pragma once
#include <array>
#include <string>

#include "core/LoadingAwaiter.h"
#include "core/Manager.h"
#include "engine/draw/Picture.h"
#include "models/LobbyModel.h"

namespace services {

// Gets the lobby's special look ready while the client starts: the pictures of the promotion, and the skin's own
// content.
class SkinManager : public Manager, public ILoadable {
 public:
  bool IsSpecialSkin() const { return isSpecialSkin; }
  bool IsComplete() const override { return isAssetLoaded || isLate; }
  const PicturePtr& FullTileTex() const { return fullAndHalfTileTextures[0]; }  // nothing without a promotion
  const PicturePtr& HalfTileTex() const { return fullAndHalfTileTextures[1]; }

  Event<> PictureCame;  // or went, perhaps long after the start

  void OnStart() override;

 private:
  void OnTilesUpdated();
  Routine CoWaitForPromo();
  Routine EndWaiting();
  void LoadPictures();  // of the promotion that the lobby shows now
  void LoadPicture(const std::string& url, size_t slot);
  void Begin() {
    ++processCounter;
    isAssetLoaded = false;
  }
  void Finish() { isAssetLoaded = --processCounter < 1; }

  Ref<LobbyModel> lobbyModel;
  float timeout = field("timeout", 5.0f);  // seconds that the start waits for pictures
  bool isSpecialSkin = false, isAssetLoaded = false, isLate = false;
  int processCounter = 0;  // steps that still run
  std::array<std::string, 2> urls;
  std::array<PicturePtr, 2> fullAndHalfTileTextures;
};

}  // namespace services
