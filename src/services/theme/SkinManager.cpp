#include "services/theme/SkinManager.h"

#include "core/ControllersManager.h"
#include "core/CountryContainer.h"
#include "engine/files/Content.h"
#include "models/GameData.h"
#include "services/images/ImageLoader.h"

namespace services {
namespace {

const Component::Known<SkinManager> known;

}  // namespace

void SkinManager::OnStart() {
  if (auto* awaiter = GetController<LoadingAwaiter>()) awaiter->AddLoadable(this);
  lobbyModel = GetModel<LobbyModel>();
  lobbyModel->TilesUpdated.Subscribe(this, &SkinManager::OnTilesUpdated);
  CoWaitForPromo();
}

void SkinManager::OnTilesUpdated() {
  lobbyModel->TilesUpdated.Unsubscribe(this, &SkinManager::OnTilesUpdated);
  isSpecialSkin = lobbyModel->IsSpecialSkin();
}

Routine SkinManager::CoWaitForPromo() {
  Begin();
  co_await Until([this] { return lobbyModel->TilesPromo().has_value(); });
  std::string skin = CountryContainer::Current().specialSkin.GetValueByKey(SpecialSkinDataKey::SkinAssetLabel);
  if (lobbyModel->IsSpecialSkin() && !skin.empty()) {
    Begin();
    Content::Shared().Get(skin, [self = Ref<SkinManager>(this)](const Fetch&) {
      if (self) self->Finish();
    });
  }
  EndWaiting();
  const LobbyTilesPromo& promo = *lobbyModel->TilesPromo();
  if (promo.Visible) {
    LoadPicture(promo.FullImageUrl, 0);
    LoadPicture(promo.HalfImageUrl, 1);
  }
  Finish();
}

Routine SkinManager::EndWaiting() {
  co_await RealSeconds(patience);
  isLate = true;
}

// A picture that doesn't come leaves its place empty and holds nobody up.
void SkinManager::LoadPicture(const std::string& url, size_t slot) {
  if (url.empty()) return;
  Begin();
  ImageLoader::Load(this, url, [this, slot](PicturePtr picture) {
    fullAndHalfTileTextures[slot] = std::move(picture);
    Finish();
    PictureCame.Raise();
  });
}

}  // namespace services
