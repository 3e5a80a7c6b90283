#include <gtest/gtest.h>

#include <fstream>

#include "engine/device/AppLifecycle.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Display.h"
#include "engine/device/OpenOutside.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "support/Opener.h"

using namespace engine;

TEST(Device, OpensOnlyKnownKindsOfLinksAndNeverThroughAShell) {
  Opener opener;
  std::string link = "HTTPS://example.org/?a=$(id)&b=`id`;'\"";
  EXPECT_TRUE(OpenOutside(link));
  EXPECT_EQ(opener.Seen(), "1|" + link);

  for (const char* good : {"tel:+375291112233", "mailto:a@b.by?subject=x%20y", "viber://chat?number=1"})
    EXPECT_TRUE(MayOpenOutside(good)) << good;
  for (const char* bad :
       {"file:///etc/passwd", "javascript:alert(1)", "-v", "", "https", "/bin/sh", "http://a\nb", "smb://x"})
    EXPECT_FALSE(MayOpenOutside(bad)) << bad;
}

TEST(Device, FactsAreStableAndGiveNothingAway) {
  const DeviceFacts& facts = DeviceFacts::Instance();
  std::string machine;
  std::ifstream("/etc/machine-id") >> machine;
  EXPECT_EQ(facts.id.size(), 32u);
  EXPECT_NE(facts.id, machine);
  EXPECT_GT(facts.memoryMb, 100);
  EXPECT_FALSE(facts.architecture.empty() || facts.system.empty() || facts.model.empty());
}

TEST(Device, NoticesComeOnceAndSaveThePreferences) {
  AppLifecycle notices;
  Display display;
  std::string seen;
  notices.FocusChanged.Subscribe(&display, [&](bool on) { seen += on ? "F" : "f"; });
  notices.Quit.Subscribe(&display, [&] { Preferences::Shared().Set("last", "words"), seen += "q"; });
  notices.SetFocus(true);
  notices.SetFocus(false);
  notices.SetFocus(false);
  notices.SetFocus(true);
  notices.RaiseQuit();
  notices.RaiseQuit();
  EXPECT_EQ(seen, "fFq");
  EXPECT_EQ(Preferences(UserFolder() / "preferences.json").GetText("last"), "words");

  display.SetOrientation(Orientation::Portrait);
  EXPECT_EQ(display.Size(), (Vec2{720, 1280}));
  display.TurnAsked.Subscribe(&display,
                              [&](bool portrait) { display.SetSize(portrait ? Vec2{600, 800} : Vec2{800, 600}); });
  display.SetOrientation(Orientation::LandscapeRight);
  EXPECT_EQ(display.Size(), (Vec2{800, 600}));
  EXPECT_EQ(display.GetOrientation(), Orientation::LandscapeRight);
}
