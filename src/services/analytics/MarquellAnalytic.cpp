#include "services/analytics/MarquellAnalytic.h"

#include "api/requests/ServiceRequests.h"
#include "core/ControllersManager.h"
#include "services/analytics/MarquellAnalyticNetworkManager.h"

namespace services {
namespace {

void SendRequest(Request request) {
  if (auto* network = GetController<MarquellAnalyticNetworkManager>()) network->SendRequest(std::move(request));
}

}  // namespace

void MarquellAnalytic::Send(const AnalyticEvent& event) {
  if (!exceptions.Contain(event)) SendRequest(ServiceRequests::SendEvent(event));
}

void MarquellAnalytic::Send(std::span<const AnalyticEvent> events) {
  std::vector<std::pair<long long, std::vector<AnalyticEvent>>> players;  // in the order of their first events
  for (const AnalyticEvent& event : events) {
    auto player =
        std::find_if(players.begin(), players.end(), [&](const auto& one) { return one.first == event.userId; });
    if (player == players.end()) player = players.insert(players.end(), {event.userId, {}});
    player->second.push_back(event);
  }
  for (const auto& [userId, own] : players) {
    // Events of a player who signed out go with the token he had then;
    // the present player's may have been renewed since.
    const bool isHere = IPlayer::Current && IPlayer::Current->UserId() == userId;
    Request request = ServiceRequests::SendEvent(std::span(own));
    if (!isHere) request->token = own.back().token;
    SendRequest(std::move(request));
  }
}

}  // namespace services
