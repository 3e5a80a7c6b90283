#pragma once
#include <memory>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/World.h"
#include "services/analytics/IAnalytic.h"

namespace services {

NAMED_ENUM(AnalyticSendMode, SingleMode = 0, PackageMode = 1)

// Hands every event that a room reports to all collectors: one by one, or gathered into packages, as the casino
// configures. A collector that fails or throws stops neither the others nor the game.
class AnalyticSender : public Manager {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;
  void OnDestroy() override;

  void Register(std::shared_ptr<IAnalytic> collector) { analytics.push_back(std::move(collector)); }

  static void UpdateUserData();  // the player went over from demo to real play

 private:
  void Take(const AnalyticEvent& event);
  void SendAllNow();
  void OnApplicationFocus(bool focus);  // who leaves may never come back
  void OnRemoteConfigUpdated();
  void RegisterAll();
  template <class F> void ForEach(F send);

  AnalyticSendMode sendMode = field("sendMode", AnalyticSendMode::PackageMode);
  int eventCountToSend = field("eventCountToSend", 20);
  float sendTimeCheck = field("sendTimeCheck", 30.0f);  // seconds
  double nextSend = 0;
  std::vector<std::shared_ptr<IAnalytic>> analytics;
  std::vector<AnalyticEvent> eventsToSend;
};

}  // namespace services
