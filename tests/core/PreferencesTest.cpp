#include <gtest/gtest.h>

#include "core/prefs/CustomPrefsCleanerDebugOptions.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/files/Files.h"
#include "support/FakePlayer.h"

using namespace core;
using enum PrefsDataType;

struct PlayerPreferences : testing::Test {
  std::filesystem::path folder = UserFolder() / "prefs-test";
  FakePlayer player;
  CustomPrefsManager prefs{folder};
  void TearDown() override { std::filesystem::remove_all(folder); }
};

TEST_F(PlayerPreferences, BelongToWhoeverPlays) {
  prefs.SetPrefValue("seen", true, Custom);  // in demo play
  player.SignIn(12345);
  EXPECT_FALSE(prefs.GetPref("seen", false, Custom));
  prefs.SetPrefValue("seen", true, Custom);
  prefs.SetPrefValue("option", "second", Custom);
  player.SignOut();
  player.SignIn(678);
  EXPECT_EQ(prefs.GetPref("option", "none", Custom), "none");
  prefs.SetPrefValue("option", "third", Custom);
  player.SignOut();
  EXPECT_EQ(prefs.GetPref("option", "none", Custom), "none");
  EXPECT_TRUE(prefs.GetPref("seen", false, Demo));

  CustomPrefsManager nextStart(folder);
  player.SignIn(12345);
  EXPECT_EQ(nextStart.GetPref("option", "none", Custom), "second");
  EXPECT_EQ(ReadFile(folder / "12345" / "prefs.json"),
            R"({"seen":{"Type":3,"Value":"True"},"option":{"Type":4,"Value":"second"}})");
}

TEST_F(PlayerPreferences, KeepEachKindOfValueAndGiveZeroForAnother) {
  prefs.SetPrefValue("int", -7, Common);
  prefs.SetPrefValue("long", 1714546800123LL, Common);
  prefs.SetPrefValue("float", 0.1f, Common);
  prefs.SetPrefValue("double", 1e-9, Common);
  prefs.SetPrefValue("text", std::string("\"ё\"\n"), Common);
  CustomPrefsManager again(folder);
  EXPECT_EQ(again.GetPref("int", 1, Common), -7);
  EXPECT_EQ(again.GetPref("long", 1LL, Common), 1714546800123LL);
  EXPECT_EQ(again.GetPref("float", 1.0f, Common), 0.1f);
  EXPECT_EQ(again.GetPref("double", 1.0, Common), 1e-9);
  EXPECT_EQ(again.GetPref("text", "", Common), "\"ё\"\n");
  EXPECT_FALSE(again.GetPref("int", true, Common));
  EXPECT_EQ(again.GetPref("text", 5, Common), 0);
}

TEST_F(PlayerPreferences, PutAnUnreadableFileAside) {
  for (std::string broken : {"", "{\"seen\":{\"Type\":3,\"Val", "[1]"}) {
    SCOPED_TRACE(broken);
    ASSERT_TRUE(WriteFile(folder / "common/prefs.json", broken));
    CustomPrefsManager start(folder);
    EXPECT_EQ(start.GetPref("seen", 5, Common), 5);
    EXPECT_EQ(ReadFile(folder / "common/prefs.json.bad"), broken);
    start.SetPrefValue("seen", 6, Common);
    EXPECT_EQ(CustomPrefsManager(folder).GetPref("seen", 5, Common), 6);
  }
}

TEST_F(PlayerPreferences, AreDeletedOnlyByTheNumberOfAPlayer) {
  auto keeper = UserFolder() / "custom_data";
  ASSERT_TRUE(WriteFile(keeper / "../precious.txt", "x") && WriteFile(keeper / "42/prefs.json", "{}") &&
              WriteFile(keeper / "43/prefs.json", "{}") && WriteFile(keeper / "Common/prefs.json", "{}"));
  CustomPrefsCleanerDebugOptions options;
  for (const char* id : {"", "..", "../..", "42"}) {
    options.UserId = id;
    options.DeleteUserDataByID();
  }
  EXPECT_FALSE(std::filesystem::exists(keeper / "42"));
  EXPECT_TRUE(std::filesystem::exists(keeper / "43"));
  options.DeleteAllUserData();
  EXPECT_FALSE(std::filesystem::exists(keeper / "43"));
  EXPECT_TRUE(std::filesystem::exists(keeper / "Common"));
  EXPECT_TRUE(std::filesystem::exists(UserFolder() / "precious.txt"));
}
