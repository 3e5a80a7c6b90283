/*
 * Leads the player to one of several kinds of support, chosen by remote settings that are read
 * anew at each call. Open pings one address, then asks the casino for a support id, and only with
 * that id opens the assisted chat. While the owner lives, a failure at either step ends in
 * OpenPlain, which tries the client's own window, then the plain address, then the support page.
 */
#include "shell/menu/SupportChat.h"

#include "api/Asking.h"
#include "api/INetworkTransportSystem.h"
#include "api/NetworkManager.h"
#include "api/requests/ServiceRequests.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/market/InfoMQContainer.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Codes.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Http.h"
#include "engine/net/LocalPage.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "services/web/JivoWindow.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {
namespace {

// It will carry who the player is: nobody on the way may read it.
std::string SafeAddress(RemoteConfigParam param) {
  std::string address = Remote<std::string>(param);
  if (address.starts_with("https://")) return address;
  if (!address.empty()) MQLogger::LogWarning("the support chat has no safe address");
  return {};
}

bool IsOwnPage() { return Remote<std::string>(RemoteConfigParam::SupportChatUrl) == "index.html"; }
bool HasAssisted() {
  return !Remote<std::string>(RemoteConfigParam::SupportPingUrl).empty() &&
         !SafeAddress(RemoteConfigParam::SupportChatUrlV2).empty();
}

void OpenPlain() {
  auto* own = GetController<JivoWindow>();
  if (IsOwnPage() && own) own->Activate();
  else if (std::string address = SupportChat::PlainAddress(); !address.empty()) OpenPrivately(address);
  else OpenPage(PageId::Support);
}

void OpenAssisted(const ReqEvtArgs& answer) {
  std::string id = answer.parsedContent["support_id"].Text();
  // A successful answer without an id counts as a failure too, since the address is built around
  // the id.
  if (!answer.IsSuccessResponse() || id.empty()) return OpenPlain();
  auto* network = GetController<NetworkManager>();
  // For a production server, `env` is sent empty; otherwise it names the host in use.
  std::string host = InfoMQContainer::Instance().IsProdServer() || !network ? "" : network->hosts.Url();
  OpenPrivately(SafeAddress(RemoteConfigParam::SupportChatUrlV2) + "?support_id=" + EscapeUrl(id) +
                "&env=" + EscapeUrl(host));
}

}  // namespace

bool SupportChat::IsOffered() {
  // Any one of the three is enough. The support page doesn't count here, though Open still leads
  // to it when this is false.
  return IsOwnPage() || HasAssisted() || !SafeAddress(RemoteConfigParam::SupportChatUrl).empty();
}

void SupportChat::Open(Owner* owner) {
  if (!HasAssisted()) return OpenPlain();
  HttpRequest request;
  request.url = Remote<std::string>(RemoteConfigParam::SupportPingUrl);
  request.timeout = 5;
  // The owner may go during either wait, so both callbacks are bound to its life.
  Http::Shared().Send(request, WhileAlive(owner, [owner](const HttpAnswer& answer) {
                        auto* transport = GetController<INetworkTransportSystem>();
                        if (!answer.IsSuccess() || !transport) return OpenPlain();
                        Ask(ServiceRequests::SupportStart(), WhileAlive(owner, OpenAssisted));
                      }));
}

std::string SupportChat::PlainAddress() {
  std::string address = SafeAddress(RemoteConfigParam::SupportChatUrl);
  if (address.empty()) return {};
  std::string device = DeviceFacts::Instance().model + "_";
  // A model "Pixel 7" becomes "Pixel_7_", and a player with the id 42 is then named
  // "Pixel_7_UserId_42".
  std::ranges::replace(device, ' ', '_');
  auto random = [] { return std::to_string(Random::Shared().Next(std::numeric_limits<int>::max())); };
  // These are the values for a guest. A loaded profile replaces all four together, so the two
  // kinds never mix.
  std::string name = device + "DemoUser_" + random(), phone = "noPhone", user = "DemoUser", token = random();
  if (auto* profile = GetModel<ProfileModel>(); profile->IsLoaded) {
    phone = profile->ProfileData.PhoneNumber;
    user = std::to_string(profile->ProfileData.UserId);
    name = device + "UserId_" + user;
    token = ChatToken(profile->ProfileData);
  }
  // The `email` field carries the composed name. Each value is escaped, because a plus sign or an
  // ampersand inside it would change how the query is read.
  return address + "?email=" + EscapeUrl(name) + "&phone=" + EscapeUrl(phone) + "&userName=" + EscapeUrl(user) +
         "&token=" + EscapeUrl(token);
}

}  // namespace shell
