#include "services/web/JivoWindow.h"

#include "api/NetworkManager.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/market/CountryContainer.h"
#include "engine/base/Codes.h"
#include "engine/base/Random.h"
#include "engine/data/Localization.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Http.h"
#include "engine/ui/Button.h"
#include "models/GameData.h"
#include "services/web/OfferBrowser.h"

namespace services {
namespace {

const Component::Known<JivoWindow> known;

std::string YesNo(bool value) { return value ? "True" : "False"; }

}  // namespace

std::string ChatToken(const ProfileData& player) {
  return std::to_string(static_cast<int32_t>(static_cast<uint32_t>(player.UserId) ^ StableHash(player.PhoneNumber)));
}

void JivoWindow::OnCreate() {
  profile = GetModel<ProfileModel>();
  view = GetBelow<WebView>();
  view->Said.Subscribe(this, &JivoWindow::OnMessage);
  view->Failed.Subscribe(this, &JivoWindow::OnFailed);
  NeedBelow<Button>()->Clicked.Subscribe(this, &JivoWindow::Deactivate);
  page.Said.Subscribe(this, &JivoWindow::OnMessage);
  IPlayer::Changed.Subscribe(this, &JivoWindow::Deactivate);
}

void JivoWindow::Activate(const Param&) {
  isActive = true;
  ActiveStateChanged.Raise(true);
  if (blocker) blocker->SetEnabled(true);
  view->Open(page.Serve("index.html", GetParams()));
}

void JivoWindow::OnFailed() {
  OfferBrowser(WhileAlive(this, [this](bool isTaken) {
    if (isTaken && OpenOrTell(page.Serve("index.html", GetParams()))) Hide();
    else Deactivate();
  }));
}

void JivoWindow::Deactivate() {
  Hide();
  page.Close();
}

// The page itself goes on: it may stand in the player's browser.
void JivoWindow::Hide() {
  if (!std::exchange(isActive, false)) return;
  ActiveStateChanged.Raise(false);
  if (blocker) blocker->SetEnabled(false);
  view->Close();
}

void JivoWindow::OnMessage(std::string message) {
  if (message == "close") Deactivate();
}

std::string JivoWindow::GetParams() const {
  if (!profile) return {};
  const auto* network = GetController<NetworkManager>();
  std::string name, email, phone, description, token;
  if (profile->IsLoaded) {
    const ProfileData& data = profile->ProfileData;
    name = std::to_string(data.UserId);
    email = data.Email;
    phone = data.PhoneNumber;
    description =
        "Is registered: True, User ID: " + name + ", App version: " + CountryContainer::Current().version.appVersion +
        ", User balance: " + Json(data.PlayerBalance.Balance).Text() +
        ", Mail subscription: " + YesNo(data.SubscribedToEmail) + ", SMS subscription: " + YesNo(data.SubscribedToSms);
    token = ChatToken(data);
  } else {
    token = std::to_string(Random::Shared().Next(std::numeric_limits<int>::max()));
    name = "DemoUser" + token;
  }
  return "?userName=" + EscapeUrl(name) + "&email=" + EscapeUrl(email) + "&phone=" + EscapeUrl(phone) +
         "&description=" + EscapeUrl(description) + "&platform=" + EscapeUrl(DeviceFacts::Instance().platform) +
         "&token=" + EscapeUrl(token) + "&language=" + Localization::Instance().LanguageCode() +
         "&casino=" + EscapeUrl(network ? network->hosts.Url() : "");
}

}  // namespace services
