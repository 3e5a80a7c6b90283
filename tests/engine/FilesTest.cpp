/*
 * Tests what the client keeps on disk and in the desktop's key store, above all when something
 * goes wrong. Files and preferences are written and read again through new objects, as after a
 * restart. For the secrets a store in memory stands in for the real one; it outlives each
 * SecureStorage, so that a test can play several runs of the client with the store locked or open.
 * Environment variables choose the key store for the whole process, so the tests that change them
 * set them again at their end.
 */
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cstdlib>
#include <cstring>
#include <thread>

#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"

using namespace engine;

TEST(Files, AFailedWriteLeavesTheOldFileWhole) {
  auto file = UserFolder() / "deep" / "folder" / "a.txt";
  EXPECT_FALSE(ReadFile(file));
  // The folders in between do not exist yet and are made by the write. The length keeps the text
  // from ending at its zero byte.
  ASSERT_TRUE(WriteFile(file, std::string("one\0two", 7)));
  EXPECT_EQ(ReadFile(file), std::string("one\0two", 7));
  // Nothing can be created below a plain file, so this write fails whatever the rights are.
  EXPECT_FALSE(WriteFile(file / "below a file", "x"));
  EXPECT_EQ(ReadFile(file)->size(), 7u);
  auto all = std::filesystem::directory_iterator(file.parent_path());
  EXPECT_EQ(std::distance(begin(all), end(all)), 1) << "a part was left behind";
}

TEST(Files, ThePlayersFolderHasOneClientAndOneUser) {
  // Tries the lock from a process of its own, as a second client would; flock -n fails at once if
  // somebody holds it.
  auto isTaken = [] { return std::system(("flock -n '" + UserFolder().string() + "' true").c_str()) != 0; };
  using std::filesystem::perms;
  std::filesystem::create_directories(UserFolder());
  // Opened to others on purpose, so that the check at the end shows the rights being taken away
  // again.
  std::filesystem::permissions(UserFolder(), perms::owner_all | perms::group_read | perms::others_read);
  EXPECT_FALSE(isTaken());
  EXPECT_TRUE(OwnUserFolder(0));
  EXPECT_TRUE(isTaken());
  for (const auto& own : {UserFolder(), CacheFolder()})
    EXPECT_EQ(std::filesystem::status(own).permissions(), perms::owner_all);
}

TEST(Preferences, LastAfterASaveOnly) {
  auto file = UserFolder() / "prefs.json";
  {
    Preferences preferences(file);
    preferences.Set("IsMuteAudio", 1);
    preferences.Set("scale", 0.1f);
    preferences.Set("name", "Анна \"x\"");
    preferences.Set("gone", "x");
    preferences.Delete("gone");
    EXPECT_TRUE(preferences.Save());
    // Set after the save and never saved: the next reader must find the 1.
    preferences.Set("IsMuteAudio", 0);
  }
  Preferences again(file);
  EXPECT_EQ(again.GetInt("IsMuteAudio"), 1);
  EXPECT_EQ(again.GetFloat("scale"), 0.1f);
  EXPECT_EQ(again.GetText("name"), "Анна \"x\"");
  EXPECT_FALSE(again.Has("gone"));
  EXPECT_EQ(again.GetInt("nowhere", 7), 7);
  again.DeleteAll();
  again.Save();
  EXPECT_FALSE(Preferences(file).Has("name"));

  // A file cut off in the middle counts as empty and does not keep later settings from being
  // saved.
  WriteFile(file, "{\"half\": ");
  Preferences broken(file);
  broken.Set("a", 2);
  broken.Save();
  EXPECT_EQ(Preferences(file).GetInt("a"), 2);
}

TEST(SecureStorage, StayInMemoryWhenTheKeyStoreNeverAnswers) {
  // A session bus that takes the connection and then says nothing.
  auto path = std::filesystem::temp_directory_path() / ("bus-" + std::to_string(getpid()));
  sockaddr_un address{AF_UNIX, {}};
  std::strncpy(address.sun_path, path.c_str(), sizeof address.sun_path - 1);
  int bus = socket(AF_UNIX, SOCK_STREAM, 0);
  ASSERT_EQ(bind(bus, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  // Connections wait in the queue and are never accepted: connecting succeeds, and then no answer
  // comes.
  listen(bus, 4);
  setenv("DBUS_SESSION_BUS_ADDRESS", ("unix:path=" + path.string()).c_str(), 1);
  setenv("MARQUELL_SECRETS", "", 1);
  {
    SecureStorage secrets(0.1);
    secrets.Set("access_token", "abc");
    EXPECT_EQ(secrets.Get("access_token"), "abc");
    secrets.Delete("access_token");
    EXPECT_EQ(secrets.Get("access_token"), "");
  }
  EXPECT_EQ(SecureStorage(0.1).Get("access_token"), "");
  setenv("MARQUELL_SECRETS", "memory", 1);
  unsetenv("DBUS_SESSION_BUS_ADDRESS");
  close(bus);
  std::filesystem::remove(path);
}

namespace {

// A key store that outlasts the client. It may be locked: then it lets nobody read, and changes nothing.
struct Shelf {
  IKeyStore::Values values;
  bool isLocked = false, asksOwner = false;
};
// Holds the shelf by reference, so the shelf must live longer than the store and the SecureStorage
// that owns it.
struct ShelfStore : IKeyStore {
  explicit ShelfStore(Shelf& shelf) : shelf(shelf) {}
  Shelf& shelf;
  // Nothing at all means locked; an empty set of values would mean that the store is open and
  // holds none.
  std::optional<Values> ReadAll() override { return shelf.isLocked ? std::nullopt : std::optional(shelf.values); }
  bool Write(const std::string& key, const std::string& value) override {
    if (!shelf.isLocked) shelf.values[key] = value;
    return !shelf.isLocked;
  }
  bool Erase(const std::string& key) override {
    if (!shelf.isLocked) shelf.values.erase(key);
    return !shelf.isLocked;
  }
  bool IsAskingOwner() const override { return shelf.asksOwner; }
  void Cancel() override {}
};

}  // namespace

// Then the player is told that he will have to sign in again.
TEST(SecureStorage, SayWhetherTheKeyStoreHoldsThem) {
  unsetenv("MARQUELL_SECRETS");
  Shelf shelf;
  SecureStorage secrets(std::make_unique<ShelfStore>(shelf), 1);
  for (bool isLocked : {false, true, false}) {
    shelf.isLocked = isLocked;
    // Each round sets a new value: "!", then "second", then "second!".
    secrets.Set("token", isLocked ? "second" : secrets.Get("token") + "!");
    // The answer may take a moment. The loop gives it up to 1000 times 5 milliseconds and leaves
    // as soon as it is right.
    for (int left = 1000; left > 0 && secrets.Lasts() != !isLocked; --left)
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_EQ(secrets.Lasts(), !isLocked);
  }
  setenv("MARQUELL_SECRETS", "memory", 1);
}

// Whoever sits at the desktop next must not come into the account of the player before.
TEST(SecureStorage, WhatALockedKeyStoreStillHoldsDoesNotCountAnyMore) {
  Shelf shelf;
  // Plays one run of the client: the storage is made, used and destroyed before this returns,
  // while the shelf stays.
  auto start = [&](bool isLocked, const std::function<void(SecureStorage&)>& run) {
    shelf.isLocked = isLocked;
    SecureStorage secrets(std::make_unique<ShelfStore>(shelf), 1);
    run(secrets);
  };
  auto expect = [&](const char* token) {
    start(false, [&](SecureStorage& secrets) { EXPECT_EQ(secrets.Get("token"), token); });
  };
  auto signIn = [](const char* token) {
    return [=](SecureStorage& secrets) {
      // Signing in gives up whatever the store may still hold. Without this, a token set while it
      // is locked counts as a guest's and leaves the old one valid.
      secrets.Disown("token");
      secrets.Set("token", token);
    };
  };
  start(false, signIn("first"));
  start(true, [](SecureStorage& secrets) { secrets.Set("token", "a guest's"); });
  expect("first");

  // He signs out, and the store is locked meanwhile.
  start(false, [&](SecureStorage& secrets) {
    shelf.isLocked = true;
    secrets.Delete("token");
  });
  // The locked store could not erase it, so the signing out has to be remembered elsewhere, even
  // through another run that finds the store locked.
  EXPECT_EQ(shelf.values["token"], "first");
  start(true, [](SecureStorage&) {});
  expect("");
  EXPECT_FALSE(shelf.values.contains("token"));

  // Somebody else signs in while it is locked.
  start(false, signIn("first"));
  start(true, signIn("second"));
  // Neither comes back: "second" could not be stored, and "first" was disowned.
  expect("");
  start(false, signIn("second"));
  expect("second");

  // He cancels the question for his password, looks around as a guest, and gives it as he signs in.
  shelf.asksOwner = true;
  start(true, [&](SecureStorage& secrets) {
    shelf.isLocked = false;
    secrets.Set("token", "a guest's");
    signIn("third")(secrets);
  });
  expect("third");
  start(true, [&](SecureStorage& secrets) {
    shelf.isLocked = false;
    secrets.Set("token", "a guest's");
    // Takes back only the guest's own token. This run never signed in, so "third" stays in the
    // store.
    secrets.Delete("token");
  });
  expect("third");
}

// The desktop's own waits for ever once the question for his password is taken back, and he wants to close the client.
TEST(SecureStorage, AKeyStoreThatNeverLetsGoIsLeftBehind) {
  struct StuckStore : ShelfStore {
    using ShelfStore::ShelfStore;
    bool Write(const std::string&, const std::string&) override {
      std::this_thread::sleep_for(std::chrono::hours(1));
      return false;
    }
  };
  // Static, since a write still asleep may refer to it after the test has ended.
  static Shelf shelf;
  SecureStorage secrets(std::make_unique<StuckStore>(shelf), 0.1);
  // The write sleeps for an hour, yet the storage must be destroyed at the end of this test
  // without waiting for it.
  secrets.Set("token", "first");
}
