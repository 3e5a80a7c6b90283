#include "play/page/GameReport.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "engine/device/DeviceFacts.h"
#include "engine/scene/World.h"
#include "services/audio/VolumeReport.h"

namespace play {
void GameReport::Request::Start() {
  since = Time().real;
  startedAt = DateTime::UtcNow().Text("o");
}

void GameReport::Request::Describe(AnalyticEvent::Data& data) const {
  data.emplace_back("mq_request_time", static_cast<float>(Time().real - since));
  data.emplace_back("mq_start_request_time", startedAt);
}

void GameReport::Send(const std::string& event, AnalyticEvent::Data data) const {
  Analytic::Send({event + serverId, std::optional(std::move(data))});
}

AnalyticEvent::Data GameReport::Describe(const Played& one) const {
  AnalyticEvent::Data data{
      {"mq_bet", one.bet}, {"mq_demo", one.isDemo}, {"mq_prize", one.prize}, {"mq_fast_game", one.isFast}};
  play.Describe(data);
  data.emplace_back("skin_type", one.skin);
  data.emplace_back("mq_freespin_game", one.isFreeSpin);
  data.emplace_back("mq_autospin_game", one.isAutomatic);
  if (!one.orientation.empty()) data.emplace_back("game_screen_orientation", one.orientation);
  return data;
}

void GameReport::OpeningStarted(const std::string& rootName) {
  openedAt = Time().real;
  Send("mq_game_opening_started_", {{"mq_demo", IsDemo()}, {"root_name", rootName}});
  ReportVolume();
}

void GameReport::OpeningFinished() {
  Send("mq_game_opening_finished_", {{"mq_demo", IsDemo()}, {"load_time", static_cast<float>(Time().real - openedAt)}});
  fpsCounter.Reset();
  fpsCounter.Start();
}

void GameReport::Closed() {
  fpsCounter.Stop();
  ReportVolume();
  long long bytes = static_cast<long long>(DeviceFacts::UsedMemory());
  Send("mq_memory_usage_", {{"mem", bytes}});
  Analytic::Send({"mq_using_global_memory", {{"mem", bytes}}});
  Send("mq_fps_", {{"fps", static_cast<int>(fpsCounter.FpsAverage)}});
}

}  // namespace play
