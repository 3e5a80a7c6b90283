#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "models/jackpot/JackpotStatusData.h"

namespace models {

// Knows by which words the casino calls a tour that is over, and one that hasn't begun. One in the main scene.
class JackpotTourHelper : public Component {
 public:
  static JackpotTourHelper* Instance() { return instance; }

  // The first that runs, else the last that is over. Nothing for no tours.
  const JackpotTourStatus* GetCurrentTour(const std::vector<JackpotTourStatus>& tours) const;
  const JackpotTourStatus* GetLastFinishedTour(const std::vector<JackpotTourStatus>& tours) const;

  void OnCreate() override {
    if (!instance) instance = this;
  }

 private:
  static inline Ref<JackpotTourHelper> instance;
  std::string finishedTourStatus = field("finishedTourStatus", "FINISHED");
  std::string notActiveTourStatus = field("notActiveTourStatus", "NOT_ACTIVE");
};

}  // namespace models
