#include <gtest/gtest.h>

#include "services/popups/PopupContainer.h"

namespace services {
namespace {

TEST(PopupOrder, GoesByWeightThenByArrival) {
  std::map<PopupSortedKey, const char*> queue;
  auto add = [&](PopupPriority priority, const char* name) { queue.emplace(PopupSortedKey(priority), name); };
  add(PopupPriority::Normal, "first");
  add(PopupPriority::High, "urgent");
  add(PopupPriority::Normal, "second");
  add(PopupPriority::Low, "last");
  add(PopupPriority::TutorialVeryHigh, "tip");
  std::string order;
  for (const auto& [key, name] : queue) order += std::string(name) + " ";
  EXPECT_EQ(order, "tip urgent first second last ");
}

}  // namespace
}  // namespace services
