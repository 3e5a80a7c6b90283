#include "core/prefs/CustomPrefsManager.h"
#include "engine/device/AppLifecycle.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"
#include "features/piggybank/PiggyBankController.h"
#include "services/userlog/LogSaver.h"
#include "support/LostSession.h"
#include "support/SmallDisk.h"

using namespace engine;

namespace {

struct FullDisk : SmallDisk, Journey {
  static size_t LogSize() {
    size_t sum = 0;
    std::error_code error;
    for (const auto& day : std::filesystem::directory_iterator(services::LogSaver::Folder(), error))
      sum += day.file_size(error);
    return sum;
  }
};

}  // namespace

// What he has ordered and chosen is on the disk all the same; the log waits until there is room again.
TEST_F(FullDisk, KeepsWhatMustLast) {
  if (!isThere) GTEST_SKIP() << "nobody may put a disk here";
  ASSERT_TRUE(ArrivesInLobby());
  auto* piggy = core::GetController<features::piggybank::PiggyBankController>();
  ASSERT_TRUE(Until([&] { return piggy->Data().Balance > 0; }));
  world->Run(4);
  const size_t logged = LogSize();
  EXPECT_GT(logged, 0u);
  Fill();
  casino.Hold("POST /api/v2/piggy-bank/withdraw");
  piggy->BreakPiggyTransaction([](const std::optional<Decimal>&) {});
  ASSERT_TRUE(Until([&] { return !casino.Seen("POST /api/v2/piggy-bank/withdraw").empty(); }));
  Preferences::Shared().Set("language", "ru");
  EXPECT_TRUE(Preferences::Shared().Save());
  SecureStorage::Shared().Disown("another's");
  Fill();  // what the reserve has left
  for (int i = 0; i < 9; ++i) core::CustomPrefsManager::Instance().SetPrefValue("seen", i, core::PrefsDataType::Common);
  world->Run(4);
  EXPECT_EQ(LogSize(), logged);
  EXPECT_FALSE(HasReserve());

  Free();
  AppLifecycle::Shared().SetPaused(true);  // writes what had no room
  AppLifecycle::Shared().SetPaused(false);
  core::CustomPrefsManager::Instance().Reload();  // the next start reads it from there
  EXPECT_EQ(core::CustomPrefsManager::Instance().GetPref("seen", -1, core::PrefsDataType::Common), 8);
  EXPECT_EQ(Preferences(folder / "preferences.json").GetText("language"), "ru");
  EXPECT_NE(ReadFile(SecureStorage::DisownedFile())->find("another's\n"), std::string::npos);
  BeginAnew(*this);
  EXPECT_TRUE(Hears("12.40\u00A0BYN"));
  world->Run(4);
  EXPECT_TRUE(HasReserve());
  EXPECT_GT(LogSize(), logged);
}
