#include "support/NewPhone.h"

#include <gtest/gtest.h>

#include "core/prefs/CustomPrefsManager.h"
#include "engine/device/Display.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"
#include "models/PlayerModel.h"

namespace {

// Each test begins on a new phone, whatever the one before has started or stored there and however it was turned.
struct NewPhone : testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    engine::Display::Shared().SetOrientation(engine::Orientation::LandscapeLeft);
    engine::Display::Shared().SetSize({1280, 720});
    engine::Preferences::Shared().DeleteAll();
    engine::Preferences::Shared().Set("Tutorial", 0);  // no newcomer, unless the test says so
    auto& kept = core::CustomPrefsManager::Instance();
    std::filesystem::remove_all(kept.Folder());
    kept.Reload();
    for (const char* key :
         {models::PlayerModel::accessTokenPrefsKey, models::PlayerModel::refreshTokenPrefsKey, "ReskinToken"})
      engine::SecureStorage::Shared().Delete(key);
    EndClient();
  }
};
const bool listens = [] {
  testing::UnitTest::GetInstance()->listeners().Append(new NewPhone);
  return true;
}();

}  // namespace
