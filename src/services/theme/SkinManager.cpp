/*
 * Counts the loading steps of the lobby's look, so that the start can wait for them. Begin and
 * Finish frame each step, and the look is complete when none is left or the time is up. The
 * promotion and the special skin are followed side by side and share that one counter.
 */
#include "services/theme/SkinManager.h"

#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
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
  // Only the first update counts, so the skin's content is requested once.
  lobbyModel->TilesUpdated.Unsubscribe(this, &SkinManager::OnTilesUpdated);
  isSpecialSkin = lobbyModel->IsSpecialSkin();
  std::string skin = CountryContainer::Current().specialSkin.GetValueByKey(SpecialSkinDataKey::SkinAssetLabel);
  if (!isSpecialSkin || skin.empty()) return;
  Begin();
  Content::Shared().Get(skin, [self = Ref<SkinManager>(this)](const Fetch&) {
    if (self) self->Finish();
  });
}

Routine SkinManager::CoWaitForPromo() {
  Begin();
  co_await Until([this] { return lobbyModel->TilesPromo().has_value(); });
  // The clock starts when the promotion is known, as it limits the wait for pictures only.
  EndWaiting();
  LoadPictures();
  lobbyModel->ModelUpdated.Subscribe(this, &SkinManager::LoadPictures);
  // Comes after LoadPictures has counted its downloads; earlier, the counter could touch 0 and
  // report completion too soon.
  Finish();
}

void SkinManager::LoadPictures() {
  const auto& promo = lobbyModel->TilesPromo();
  bool shows = promo && promo->Visible;
  LoadPicture(shows ? promo->FullImageUrl : "", 0);
  LoadPicture(shows ? promo->HalfImageUrl : "", 1);
}

Routine SkinManager::EndWaiting() {
  co_await RealSeconds(timeout);
  isLate = true;
}

// A picture that doesn't come leaves its place empty and holds nobody up.
void SkinManager::LoadPicture(const std::string& url, size_t slot) {
  if (urls[slot] == url) return;
  urls[slot] = url;
  if (std::exchange(fullAndHalfTileTextures[slot], nullptr)) PictureCame.Raise();  // it advertises something else
  if (url.empty()) return;
  Begin();
  ImageLoader::Load(this, url, [this, slot, url](PicturePtr picture) {
    // Counted off before the address is compared, because an outdated answer ends its step too.
    Finish();
    if (urls[slot] != url) return;
    fullAndHalfTileTextures[slot] = std::move(picture);
    PictureCame.Raise();
  });
}

}  // namespace services
