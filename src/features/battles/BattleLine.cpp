#include "features/battles/BattleLine.h"

#include <fmt/format.h>

#include "api/NetworkManager.h"
#include "core/ControllersManager.h"
#include "core/MaskSecrets.h"
#include "engine/base/Format.h"
#include "engine/device/AppLifecycle.h"
#include "engine/motion/Tween.h"
#include "features/battles/BattleRequests.h"

namespace features::battles {
namespace {

constexpr int mostFailures = 30;     // then nobody waits for the line any more
constexpr double usualPause = 8;     // seconds at most: a step lasts less than a minute
constexpr double longestPause = 60;  // after so many failures

}  // namespace

BattleLine::BattleLine(std::function<bool()> isNeeded) : isNeeded(std::move(isNeeded)) {
  line.longestPause = usualPause;
  line.spread = 0.2f;
  line.Opened.Subscribe(this, [this] { Opened.Raise(); });
  line.Received.Subscribe(this, &BattleLine::OnText);
  line.Closed.Subscribe(this, &BattleLine::OnClosed);
  AppLifecycle::Shared().FocusChanged.Subscribe(this, &BattleLine::OnFocusChanged);
}

void BattleLine::Open(bool anew) {
  if (!isElsewhere && (anew || !line.IsWanted())) Connect();
}

void BattleLine::Connect() {
  line.Open([] {
    auto* network = GetController<NetworkManager>();
    return (network ? network->hosts : HostData::Shared()).UrlWebSocket() + "?token=" + EscapeUrl(CurrentToken());
  });
}

// The phone may have changed its network while the player was away. Such a line is dead, but that would show only after
// half a minute, when most of a step is over.
void BattleLine::OnFocusChanged(bool isBack) {
  if (!isBack || !line.IsWanted()) return;
  failures = 0;
  line.longestPause = usualPause;
  Connect();
}

void BattleLine::OnClosed(int code, const std::string& reason) {
  MQLogger::Log(fmt::format("Close WebSocket {0} reason {1}", code, reason));
  if (reason == "MULTIPLE_ACTIVE_SESSIONS") {
    isElsewhere = true;
    Close();
    return TakenOver.Raise();
  }
  ++failures;
  if (failures > mostFailures && !isNeeded()) return Close();
  if (failures >= mostFailures) line.longestPause = longestPause;
  if (failures == mostFailures) Lost.Raise();
  // A line that broke opens again by itself. If the player's session has ended meanwhile, this question renews it, and
  // the next attempt has a token that counts.
  if (code == WebSocket::broken) return AskForBalance();
  // The casino has closed the line, as it does when it restarts. Battles and searches go on after that.
  auto reopen = [this] {
    if (isNeeded()) Open();
  };
  const double pause = line.Spread(std::min<double>(failures, line.longestPause));
  CallLater(this, static_cast<float>(pause), reopen, TweenClock::Real);
}

void BattleLine::OnText(const std::string& text) {
  failures = 0;  // only now: a line that opens and says nothing counts as a failure
  line.longestPause = usualPause;
  MQLogger::Log("Message from WebSocket received: " + ForLog(text));
  if (auto message = WebSocketMessage::Read(text)) Received.Raise(*message);
}

}  // namespace features::battles
