/*
 * Collects the event names and name parts that the current market withholds from one analytics
 * system, and tests events against them.
 */
#include "services/analytics/IAnalytic.h"

#include "core/market/CountryContainer.h"
#include "engine/base/Lists.h"

namespace services {

// The lists are copied once, from the market that is current at construction.
AnalyticExceptions::AnalyticExceptions(AnalyticSystem system) {
  const AnalyticExceptionsContainer& market = CountryContainer::Current().analyticExceptionsContainer;
  for (const auto& item : market.analyticExceptionItems)
    if (Contains(item.analyticSystems, system)) events.push_back(item.eventName);
  for (const auto& item : market.analyticExceptionTags)
    if (Contains(item.analyticSystems, system)) tags.push_back(item.tagName);
}

bool AnalyticExceptions::Contain(const AnalyticEvent& event) const {
  // A tag matches anywhere in the name, with case: "spin" holds back "auto_spin_start" but not
  // "AutoSpin".
  return Contains(events, event.name) || std::any_of(tags.begin(), tags.end(), [&](const std::string& tag) {
           return event.name.find(tag) != event.name.npos;
         });
}

}  // namespace services
