/*
 * Turns three sources, a tapped push, the phone's link and the client's address, into the same
 * pair of page name and parameter. Each handler reads its source in OnCreate and then sets isDone,
 * so that whoever waits may look at the pair. Later requests go out through Announce. Forget
 * clears the source along with the pair, or the same request would be found again.
 */
#include "shell/autostart/AutoStartHandlers.h"

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/phone/Phone.h"
#include "engine/base/Codes.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/device/AppLifecycle.h"
#include "engine/device/DeepLink.h"
#include "services/push/PushManager.h"

namespace shell {
namespace {

const Component::Known<PushAutoStartHandler> push;
const Component::Known<URLDeviceHandler> device;
const Component::Known<URLAutoStartHandler> address;

// Text that can't be decoded counts as no parameter.
std::string Decoded(std::string_view text) { return FromBase64(text).value_or(""); }

// Takes the last occurrence of the key and stops at ";" or "component=", whichever comes first, or
// at the end if neither follows. From "action=LOBBYcomponent=..." the key "action=" gives "LOBBY".
std::string After(std::string_view text, std::string_view key) {  // up to the next part
  size_t at = text.rfind(key);
  if (at == text.npos) return {};
  text.remove_prefix(at + key.size());
  return std::string(text.substr(0, std::min(text.find(';'), text.find("component="))));
}

}  // namespace

void AbstractAutoStartHandler::Announce() {
  bool isHeard = OpenPageDataUpdated.HasSubscribers();  // otherwise it waits until somebody looks
  OpenPageDataUpdated.Raise(PageName, Param);
  // Must follow Raise, which is handed the very fields that this clears.
  if (isHeard) Forget();
}

// ---- pushes

void PushAutoStartHandler::Forget() {
  SetDefault();
  if (auto* pushes = GetController<PushManager>()) pushes->Forget();
}

void PushAutoStartHandler::OnCreate() {
  if (auto* pushes = GetController<PushManager>()) {
    pushes->PushDataReceived.Subscribe(this, &PushAutoStartHandler::OnPush);
    // Picks up a push that came before the subscription.
    OnPush();
  }
  // Set even without a PushManager, or those who wait for IsDone would wait forever.
  isDone = true;
}

void PushAutoStartHandler::OnPush() {
  const auto* message = GetController<PushManager>();
  if (message->Action == "SHORT_LINK" || message->Target.empty()) return;
  auto parts = Split(message->Target, "$");  // "BONUS$WHEEL": a page and what kind of it
  PageName = parts[0];
  Json parameters = Json::Object();
  if (parts.size() > 1) parameters.Set("type", parts[1]);
  std::string sent = Decoded(message->Param);
  // Unwraps an object sent inside a list: [{"id":5}] becomes {"id":5}.
  std::erase_if(sent, [](char c) { return c == '[' || c == ']'; });
  Json more = Json::Parse(sent).value_or(Json());
  // The type from the target wins: "BONUS$WHEEL" keeps WHEEL even if the message has a "type" of
  // its own.
  for (const auto& [key, value] : more.Entries())
    if (!parameters.Has(key)) parameters.Set(key, value.Text());
  Param = parameters.Size() ? parameters.Write() : "";
  Announce();
}

// ---- links

void URLDeviceHandler::OnCreate() {
  AppLifecycle::Shared().FocusChanged.Subscribe(this, &URLDeviceHandler::OnFocusChanged);
  ReadLink();
  isDone = true;
}

void URLDeviceHandler::Forget() {
  SetDefault();
  Phone::Current().ResetDeeplink();
}

// "intent:#Intent;action=LOBBY;component=...;end", or "...action=LOBBYcomponent=...".
bool URLDeviceHandler::ReadLink() {
  std::string link = Phone::Current().GetActionAndComponent();
  if (link.empty()) return false;
  MQLogger::Log("URL device handler activated: " + link);
  PageName = After(link, "action=");
  Param = Decoded(After(link, "component="));
  return true;
}

void URLDeviceHandler::OnFocusChanged(bool focus) {
  // Quick changes of focus leave at most one reading pending.
  reading.Stop();
  if (focus) {
    reading = ReadSoon();
    return;
  }
  Phone::Current().ResetDeeplink();
  SetDefault();
}

Routine URLDeviceHandler::ReadSoon() {
  co_await RealSeconds(0.3);  // until the phone has handed the link over
  if (ReadLink()) Announce();
}

void URLAutoStartHandler::OnCreate() {
  DeepLink::Shared().Again.Subscribe(this, &URLAutoStartHandler::OnOpenedAgain);
  Read(DeepLink::Shared().address);
  isDone = true;
}

void URLAutoStartHandler::OnOpenedAgain() {
  Read(DeepLink::Shared().address);
  if (!PageName.empty()) Announce();
}

void URLAutoStartHandler::Forget() {
  SetDefault();
  DeepLink::Shared().address.clear();
}

void URLAutoStartHandler::Read(const std::string& opened) {
  size_t query = opened.find('?');
  if (query == opened.npos) return;
  std::string items = opened.substr(query + 1);
  bool encoded = Upper(items).find("%7C") != std::string::npos;
  const char* separator = items.find('|') != items.npos ? "|" : encoded ? "%7C" : "&";
  for (const std::string& item : Split(items, separator)) {
    // An item without "=" is both key and value.
    std::string key = item.substr(0, item.find('=')), value = item.substr(item.rfind('=') + 1);
    bool game = GameOf(value);
    if ((key == "game" && game) || (key == "page" && !game)) PageName = value;
    // Cut after the key, not after the last "=", because Base64 may end in one: "param=YWI=" gives
    // "YWI=", which is "ab". The min keeps substr in range for a bare "param".
    if (key == "param") Param = Decoded(item.substr(std::min(item.size(), key.size() + 1)));
    if (key == "reskin") Param = value;
  }
}

}  // namespace shell
