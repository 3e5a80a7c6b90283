#include "shell/push/DataPushManager.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/pages/Underway.h"
#include "engine/base/Log.h"
#include "engine/device/AppLifecycle.h"
#include "models/lobby/IVipManager.h"
#include "services/images/ImageLoader.h"
#include "shell/pages/Covers.h"

namespace shell {
namespace {

const Component::Known<DataPushManager> known;

struct BigWinDataPushExceptedGames {
  std::vector<std::string> games = field("excepted_games");
};

// He would see nothing of a card: it would come and go below what lies there.
bool IsHidden() {
  return IsCoveredBy({Cover::Popup, Cover::WebPage, Cover::Menu, Cover::LoadingScreen}) ||
         AppLifecycle::Shared().IsPaused();
}

}  // namespace

void DataPushManager::OnStart() {
  if (auto* pushes = GetController<PushManager>())
    pushes->DataPushReceived.Subscribe(this, &DataPushManager::AddDataPushPopUp);
  IPlayer::Changed.Subscribe(this, &DataPushManager::Forget);
}

// Another player: all cards were for the last one, also those that wait in line or for their picture.
void DataPushManager::Forget() {
  showing.Stop();
  popupList.clear();
  if (!content) return;
  for (auto* card : content->GetAllBelow<IDataPushCard>(Inactive::Include))
    if (auto* component = dynamic_cast<Component*>(card)) component->Host()->Destroy();
}

void DataPushManager::AddDataPushPopUp(const DataPush& push) {
  auto skip = [](const char* why) { MQLogger::Log(std::string("Datapush skipped: ") + why); };
  if (!push.id.empty() && push.id == lastMessageID) return skip("this copy was already received");
  lastMessageID = push.id;
  if (IsDemo()) return skip("demo mode");
  if (IsUndisturbed()) return skip("a feature blocks it");

  PushData data = PushData::Read(push.data);
  if (data.ClickAction == PushClickAction::UPDATE_LOBBY_TILE) {
    auto* updater = GetController<ILobbyTileUpdater>();
    return updater ? updater->UpdateTileFromPushData(data) : skip("there is no lobby yet");
  }
  if (IsExcepted(data.TargetPageId)) return skip("its game is in exceptions");
  if (data.IsOver()) return skip("its life time is over");
  Show(data);
}

// A name that no game has means none: it must not block every push without a page.
bool DataPushManager::IsExcepted(PageId page) const {
  auto* remoteConfig = GetController<RemoteConfig>();
  if (!remoteConfig || page == PageId::None) return false;
  auto config =
      remoteConfig->GetDeserializableJsonValue<BigWinDataPushExceptedGames>(RemoteConfigParam::BigWinPushExceptedGames);
  return std::ranges::any_of(config.games, [&](const std::string& name) { return GameOf(name).page == page; });
}

void DataPushManager::Show(const PushData& data) {
  const Template& look = data.Skin == PushSkin::BIGWIN ? bigWinTemplate : universalTemplate;
  Ref<IDataPushCard> card = look.Build<IDataPushCard>(content);
  if (!card) return;
  bool pictureComes = static_cast<int>(data.ImageUrl.size()) >= minLengthForUrl;
  card->Init(data, pictureComes);
  if (!pictureComes) return Queue({card, data});
  ImageLoader::Load(this, data.ImageUrl, [this, card, data](PicturePtr picture) {
    if (!card) return;
    card->SetDownloadedSprite(std::move(picture));
    Queue({card, data});
  });
}

void DataPushManager::Queue(Waiting card) {
  popupList.push_back(std::move(card));
  if (!showing.IsRunning()) showing = ShowAll();
}

Routine DataPushManager::ShowAll() {
  while (!popupList.empty()) {
    co_await Until([] { return !IsHidden(); });
    const Ref<IDataPushCard> card = popupList.front().card;
    // The popup may have led into a battle, or have stood there for hours.
    if (card && !IsUndisturbed() && !popupList.front().data.IsOver()) co_await card->RunPopup();
    popupList.pop_front();
    if (auto* component = dynamic_cast<Component*>(card.Get())) component->Host()->Destroy();
    co_await Seconds(timeWaitNextPopup);
  }
}

bool DataPushManager::IsPageLocked(PageId page) const {
  auto* vip = FindController<IVipManager>();
  return vip && vip->IsPageLockedForVipStatus(page);
}

}  // namespace shell
