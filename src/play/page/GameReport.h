#pragma once
#include <string>

#include "core/Analytic.h"
#include "core/time/FpsCounter.h"

namespace play {

// Reports a game to analytics: when it was opened, how long its requests took, and how well it ran on this phone.
class GameReport {
 public:
  explicit GameReport(std::string serverId) : serverId(std::move(serverId)) {}

  // The last request of a kind, with the time at which it was sent.
  struct Request {
    double since = 0;
    std::string startedAt;
    void Start();
    void Describe(AnalyticEvent::Data& data) const;
  };
  Request play, recover, finish;

  // What "mq_start_game_" says of a play, on the reels and as text.
  struct Played {
    Decimal bet, prize;
    bool isDemo = false, isFast = false, isFreeSpin = false, isAutomatic = false;
    std::string skin, orientation;  // an empty one isn't told
  };
  AnalyticEvent::Data Describe(const Played& one) const;

  void OpeningStarted(const std::string& rootName);
  void OpeningFinished();
  void Closed();
  void Send(const std::string& event, AnalyticEvent::Data data) const;  // "mq_start_game_" and the game's server id
  const std::string& ServerId() const { return serverId; }

 private:
  std::string serverId;
  double openedAt = 0;
  FpsCounter fpsCounter;
};

}  // namespace play
