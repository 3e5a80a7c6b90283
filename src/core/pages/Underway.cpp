#include "core/pages/Underway.h"

#include <algorithm>

#include "engine/base/Ref.h"
#include "engine/scene/World.h"

namespace core {
namespace {

struct Registered : Owner {
  std::vector<Ref<IUnderway>> all;
};

}  // namespace

void RegisterUnderway(IUnderway* one) { World::Current().Service<Registered>().all.emplace_back(one); }

std::vector<IUnderway*> AllUnderway() {
  auto& registered = World::Current().Service<Registered>().all;
  std::erase_if(registered, [](const auto& one) { return !one; });
  return {registered.begin(), registered.end()};
}

bool IsAnythingUnderway() { return std::ranges::any_of(AllUnderway(), &IUnderway::IsUnderway); }
bool IsUndisturbed() { return std::ranges::any_of(AllUnderway(), &IUnderway::IsUndisturbed); }
bool GoesOnHidden() { return std::ranges::any_of(AllUnderway(), &IUnderway::GoesOnHidden); }

void WhenNothingIsUnderway(std::function<void()> run) {
  if (!IsAnythingUnderway()) return run();
  World::Current().Later([run = std::move(run)] { WhenNothingIsUnderway(run); });
}

}  // namespace core
