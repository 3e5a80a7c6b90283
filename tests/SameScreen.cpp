#include <gtest/gtest.h>

#include "engine/device/Display.h"

namespace {

// Each test begins on the same screen, however the one before has turned it.
struct SameScreen : testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    engine::Display::Shared().SetOrientation(engine::Orientation::LandscapeLeft);
    engine::Display::Shared().SetSize({1280, 720});
  }
};
const bool listens = [] {
  testing::UnitTest::GetInstance()->listeners().Append(new SameScreen);
  return true;
}();

}  // namespace
