#pragma once
#include <vector>

#include "engine/base/Random.h"
#include "engine/scene/Template.h"

namespace shell {

// What a game shows while it loads: one picture of several, at random or in turn.
struct SlotPreloaderConfig {
  std::vector<Template> preloaders = field("preloaders");
  int currentId = field("currentId", 0);

  int Count() const { return static_cast<int>(preloaders.size()); }
  const Template* GetPreloaderFromId(int id) const { return id >= 0 && id < Count() ? &preloaders[id] : nullptr; }
  const Template* GetRandomPreloader() const {
    return GetPreloaderFromId(Count() < 2 ? 0 : Random::Shared().Next(Count()));
  }
  const Template* GetNextPreloader() {
    if (currentId >= Count()) currentId = 0;
    const Template* next = GetPreloaderFromId(currentId);
    if (Count() > 1) ++currentId;
    return next;
  }
};

}  // namespace shell
