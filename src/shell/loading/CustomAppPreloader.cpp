#include "shell/loading/CustomAppPreloader.h"

#include "api/Asking.h"
#include "api/requests/ServiceRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/remote/RemoteRecords.h"
#include "engine/base/Text.h"
#include "engine/files/Preferences.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "services/images/ImageLoader.h"

namespace shell {
namespace {

const Component::Known<CustomAppPreloader> preloader;
const Component::Known<AppPreloaderImageSwapper> swapper;

constexpr const char* fileNamePrefsKey = "app_preloader_file_name";
constexpr const char* fileExpiringDatePrefsKey = "app_preloader_file_expiring_date";

}  // namespace

void CustomAppPreloader::OnCreate() {
  long long end = ParseWhole(Preferences::Shared().GetText(fileExpiringDatePrefsKey)).value_or(0);
  if (DateTime::UtcNow().ToUnixMs() < end) imageUrl = Preferences::Shared().GetText(fileNamePrefsKey);
}

void CustomAppPreloader::OnStart() {
  GetModel<PlayerModel>()->ModelUpdated.Subscribe(this, &CustomAppPreloader::OnPlayerUpdated);
}

void CustomAppPreloader::OnPlayerUpdated() {
  auto* player = GetModel<PlayerModel>();
  player->ModelUpdated.Unsubscribe(this, &CustomAppPreloader::OnPlayerUpdated);
  auto answered = WhileAlive(this, [this](const ReqEvtArgs& answer) { OnAnswer(answer); });
  Ask(ServiceRequests::GetCustomPreloader(), answered);
}

void CustomAppPreloader::OnAnswer(const ReqEvtArgs& answer) {
  auto data = ReadRecord<AppPreloaderData>(answer.parsedContent);
  if (data.imageLink.empty() || data.endTime.empty()) return;
  ImageLoader::Load(this, data.imageLink, [data](PicturePtr picture) {
    if (!picture) return;
    Preferences::Shared().Set(fileNamePrefsKey, data.imageLink);
    Preferences::Shared().Set(fileExpiringDatePrefsKey, data.endTime);
    Preferences::Shared().Save();
  });
}

void AppPreloaderImageSwapper::OnStart() {
  auto* source = GetController<CustomAppPreloader>();
  if (!source || source->ImageUrl().empty() || !image) return;
  std::string url = source->ImageUrl();
  ImageLoader::Load(this, url, [this, url](PicturePtr picture) {
    if (!picture || !image) return;
    image->SetPicture(std::move(picture));
    if (!CurrentToken().empty())
      Analytic::Send({"mq_show_custom_app_preloader", {{{"image_file_name", url.substr(url.rfind('/') + 1)}}}});
  });
}

}  // namespace shell
