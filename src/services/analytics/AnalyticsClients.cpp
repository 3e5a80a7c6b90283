/*
 * Creates the shared clients on first use and never deletes them, so they stay usable while the
 * program shuts down.
 */
#include "services/analytics/AnalyticsClients.h"

namespace services {

AnalyticsClients& AnalyticsClients::Shared() {
  static AnalyticsClients& shared = *new AnalyticsClients;
  return shared;
}

}  // namespace services
