/*
 * Sends events to the product-analytics client and keeps the player's properties there current.
 * The constructor subscribes to demo and balance changes and then starts the client. Each change
 * sets properties directly or asks the servers for them, and both ways end in SetProperty.
 */
#include "services/analytics/ProductAnalytic.h"

#include "api/Asking.h"
#include "api/requests/AccountRequests.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/analytics/AnalyticsClients.h"

namespace services {
namespace {

ProductAnalyticsClient& Client() { return *AnalyticsClients::Shared().productAnalytics; }

std::string UserId() {
  // Without a player the id is empty.
  const IPlayer* player = IPlayer::Current;
  return player ? std::to_string(player->UserId()) : "";
}

}  // namespace

ProductAnalytic::ProductAnalytic(const std::string& apiKey) {
  if (IPlayer* player = IPlayer::Current) player->DemoUpdated.Subscribe(this, &ProductAnalytic::OnDemoUpdated);
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &ProductAnalytic::OnBalanceUpdated);
  Client().Start(apiKey);
  Client().SetUserId(UserId());
}

void ProductAnalytic::Send(const AnalyticEvent& event) {
  // An event without data is logged with no JSON at all, not with an empty object.
  if (!exceptions.Contain(event))
    Client().LogEvent(event.name, event.data ? std::optional(event.DataJson()) : std::nullopt);
}

void ProductAnalytic::OnDemoUpdated(bool isDemo) {
  // The set starts afresh, so what SetProperty sends next holds nothing that was set before the
  // change.
  userProperties = Json::Object();
  Client().SetUserId(UserId());
  Load(AccountRequests::GetRegistrationDate(), "registrationDate", "Registration Date");
  Load(AccountRequests::GetClosedTransactionsCount(), "count", "Closed Transactions");
}

void ProductAnalytic::OnBalanceUpdated() {
  SetProperty("Player Balance", GetModel<PlayerBalanceModel>()->Balance());
  Load(AccountRequests::GetClosedTransactionsCount(), "count", "Closed Transactions");
}

void ProductAnalytic::Load(Request request, std::string key, std::string property) {
  if (!IPlayer::Current) return;
  Ask(Quietly(request), WhileAlive(this, [=, this](const ReqEvtArgs& answer) {
        // A failed answer, or one without the key, leaves the property as it was.
        const Json* value = answer.parsedContent.Find(key);
        if (answer.IsSuccessResponse() && value) SetProperty(property, *value);
      }));
}

void ProductAnalytic::SetProperty(const std::string& name, const Json& value) {
  userProperties.Set(name, value);
  // The client is given the whole set each time, not just the property that changed.
  Client().SetUserProperties(userProperties);
}

}  // namespace services
