/*
 * Turns an event's data into plain text pairs for the attribution client, unless the exceptions
 * hold the event back.
 */
#include "services/analytics/AttributionAnalytic.h"

#include "services/analytics/AnalyticsClients.h"

namespace services {

void AttributionAnalytic::Send(const AnalyticEvent& event) {
  if (exceptions.Contain(event)) return;
  std::map<std::string, std::string> values;
  // An event without data still goes out, with no values.
  for (const auto& [key, value] : event.data.value_or(AnalyticEvent::Data()))
    if (!value.value.IsNull()) values.emplace(key, value.Text());
  AnalyticsClients::Shared().attribution->SendEvent(event.name, values);
}

}  // namespace services
