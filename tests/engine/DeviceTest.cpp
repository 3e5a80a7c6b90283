#include <gio/gio.h>
#include <gtest/gtest.h>

#include <atomic>
#include <fstream>
#include <thread>

#include "engine/device/AppLifecycle.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Display.h"
#include "engine/device/OpenOutside.h"
#include "engine/device/ScreenLock.h"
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
  EXPECT_FALSE(OpenOutside(" file:///etc/passwd "));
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

// A locked screen, another window and a closed lid: however they follow one another, he goes once and comes back once.
TEST(Device, KnowsWhetherHeIsHere) {
  AppLifecycle notices;
  std::string seen;
  Display ear;
  notices.FocusChanged.Subscribe(
      &ear, [&](bool on) { seen += on ? "F" : "f" + std::to_string(std::lround(notices.Slept())); });
  notices.SetLocked(true);
  notices.SetFocus(false);
  notices.SetLocked(false);
  notices.Wake(60);
  EXPECT_EQ(std::exchange(seen, ""), "f0");
  notices.SetFocus(true);
  notices.Wake(60);
  EXPECT_EQ(seen, "Ff60F");
}

// The lock of his desktop may leave the window its focus: only the login session knows.
TEST(Device, AsksTheLoginSessionWhetherTheScreenIsLocked) {
  static std::atomic<bool> isLocked = true;
  static std::atomic<GDBusConnection*> caller = nullptr;
  auto answer = [](GDBusConnection* line, GDBusMessage* message, gboolean isIncoming, gpointer) -> GDBusMessage* {
    if (!isIncoming || g_dbus_message_get_message_type(message) != G_DBUS_MESSAGE_TYPE_METHOD_CALL) return message;
    GDBusMessage* reply = g_dbus_message_new_method_reply(message);
    const bool isHello = std::string_view(g_dbus_message_get_member(message)) == "Hello";
    g_dbus_message_set_body(
        reply, isHello ? g_variant_new("(s)", ":1.1") : g_variant_new("(v)", g_variant_new_boolean(isLocked)));
    g_dbus_connection_send_message(line, reply, G_DBUS_SEND_MESSAGE_FLAGS_NONE, nullptr, nullptr);
    g_object_unref(reply);
    g_object_unref(message);
    return nullptr;
  };
  auto accept = +[](GDBusServer*, GDBusConnection* line, gpointer filter) -> gboolean {
    g_dbus_connection_add_filter(line, reinterpret_cast<GDBusMessageFilterFunction>(filter), nullptr, nullptr);
    caller = G_DBUS_CONNECTION(g_object_ref(line));
    return TRUE;
  };
  char* id = g_dbus_generate_guid();
  GDBusServer* bus =
      g_dbus_server_new_sync("unix:tmpdir=/tmp", G_DBUS_SERVER_FLAGS_RUN_IN_THREAD, id, nullptr, nullptr, nullptr);
  ASSERT_TRUE(bus);
  g_signal_connect(bus, "new-connection", G_CALLBACK(accept), reinterpret_cast<gpointer>(+answer));
  g_dbus_server_start(bus);
  setenv("DBUS_SYSTEM_BUS_ADDRESS", g_dbus_server_get_client_address(bus), 1);
  {
    ScreenLock lock;
    for (bool on : {true, false}) {
      isLocked = on;
      for (int i = 0; i < 1000 && lock.IsOn() != on; ++i) {
        g_main_context_iteration(nullptr, FALSE);  // lets it in
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
      }
      EXPECT_EQ(lock.IsOn(), on);
    }
  }
  unsetenv("DBUS_SYSTEM_BUS_ADDRESS");
  g_dbus_server_stop(bus);
  g_object_unref(caller.load());
  g_object_unref(bus);
  g_free(id);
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
