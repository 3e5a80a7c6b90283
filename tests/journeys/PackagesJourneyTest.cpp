#include <unistd.h>

#include "api/GamesAsyncDownloadManager.h"
#include "engine/base/Home.h"
#include "engine/data/Assets.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/ui/Button.h"
#include "features/battles/BattleLobbyController.h"
#include "play/BetGame.h"
#include "play/GamesManager.h"
#include "support/GameJourney.h"
#include "support/NewPhone.h"

using namespace play;

namespace {

// What a player has installed: everything but the games, and nothing of this project.
struct Installation {
  // The process id keeps test runs that go on at the same time out of each other's folders.
  std::filesystem::path folder = BuildFolder() / "test-data" / (std::to_string(getpid()) + "-installed");
  // Copied before the constructor's body removes these folders, so that the destructor can bring
  // them back.
  std::vector<std::filesystem::path> project = AssetFolders();

  // The lists are read again only when the new folder is in place. EXPECT is used because
  // GoogleTest's ASSERT returns from the function, which a constructor doesn't allow.
  Installation() {
    EXPECT_TRUE(Pack("Brellow --short"));
    for (const auto& one : project) RemoveAssetFolder(one);
    AddAssetFolder(folder / "assets");
    ReadAnew();
  }
  // The downloaded game is unregistered before its files are deleted. Clearing the packages'
  // folder makes the next test begin without any download.
  ~Installation() {
    Close();
    std::filesystem::remove_all(Packages::Folder());
    RemoveAssetFolder(folder / "assets");
    for (const auto& one : project) AddAssetFolder(one);
    std::filesystem::remove_all(folder);
    ReadAnew();
  }
  // The argument goes into the command line as it is, so it can carry further options after the
  // name, as in "Brellow --short". Only exit status 0 counts as success.
  bool Pack(const std::string& only) const {
    const std::string pack = (ProjectHome() / "tools/packages").string() + " " + (ProjectHome() / "assets").string() +
                             " " + BuildFolder().string() + " " + folder.string() + " --link --only " + only;
    return std::system(pack.c_str()) == 0;
  }
  static void ReadAnew() {
    Journey::ReadAnew();
    Content::Shared().ReadPackages();
  }
  static void Close() {  // the downloaded game
    // Walks over a copy, because folders are removed from the list meanwhile.
    for (const auto& one : std::vector(AssetFolders()))
      if (one.parent_path() == Packages::Folder() / "Brellow") RemoveAssetFolder(one);
  }
};

// The order of the bases matters: Installation has to be built first, since GameJourney is given
// its folder and starts with its assets. It is also destroyed last.
struct PackagesJourney : Installation, GameJourney {
  PackagesJourney() : GameJourney({.demo = false, .scene = "packages", .content = folder / "content"}) {}

  std::vector<std::string> Asked() const {  // for the game, and from which byte on
    std::vector<std::string> parts;
    // The hyphen leaves out "BrellowAnimations-", which is a package of its own.
    for (const auto& call : casino.Seen("GET /content/*"))
      if (call.path.find("Brellow-") != call.path.npos) parts.push_back(call.Header("Range"));
    return parts;
  }
};

}  // namespace

TEST_F(PackagesJourney, AGameComesThoughTheLineBreaksAndOpensAgainWithoutItsServer) {
  ASSERT_TRUE(ArrivesInLobby());
  const double size = ReadDataFile("packages.json").value()["packages"]["Brellow"]["size"].Double();
  casino.Break({.route = "GET /content/*", .line = standin::Reply::Sent::Cut});
  float part = 0;  // of the loading screen's bar
  Enter();
  ASSERT_TRUE(Until([&] {
    const auto* downloads = GetController<api::GamesAsyncDownloadManager>();
    // Just values strictly between 0 and 1 are kept, so a bar that jumps from empty to full leaves
    // part at 0 and fails below.
    if (float shown = downloads->GetLoadingProgress("Brellow", ""); shown > 0 && shown < 1) part = shown;
    return CanPlay();
  }));
  ASSERT_EQ(Asked().size(), 2u);
  EXPECT_EQ(Asked()[0], "bytes=0-");
  // Drops the six characters of "bytes=", and atof stops at the hyphen. With a size of 10000,
  // "bytes=5000-" gives 5000: the second request goes on where the line was cut, give or take two
  // bytes.
  EXPECT_NEAR(std::atof(Asked()[1].substr(6).c_str()), size / 2, 2);
  EXPECT_GT(part, 0);
  world->Run(0.5f);
  Tap(Play());
  EXPECT_TRUE(Until([&] { return casino.Seen("POST /api/v2/brellow/finish").size() == 1 && CanPlay(); }));

  // The client is closed and opened again. Nobody answers for its content.
  world.reset();
  EndClient();
  // Without this the new client would find the game's folder still registered by the old one, and
  // opening it would prove nothing.
  Close();
  casino.Break({.route = "GET /content/*", .times = -1, .line = standin::Reply::Sent::Dropped});
  world.emplace();
  world->LoadScene("LoadingScene");
  ASSERT_TRUE(ArrivesInLobby());
  Enter();
  ASSERT_TRUE(Until([&] { return CanPlay(); }));
  // Still the two requests of the first client, so the game was opened from what is stored.
  EXPECT_EQ(Asked().size(), 2u);
}

// The time of his first spin runs as soon as an opponent has agreed. So the game comes while one is sought.
TEST_F(PackagesJourney, ABattlesGameComesBeforeTheBattle) {
  ASSERT_TRUE(ArrivesInLobby());
  // Makes sure that the wait below can't succeed merely because the game was there from the
  // beginning.
  ASSERT_TRUE(Content::Shared().HasToCome("Brellow"));
  auto bid = Default<features::battles::BidData>();
  bid.Status = features::battles::StatusBidType::SEARCH;
  bid.GameType = GameOf("brellow").number;
  bid.ExpiredAt = DateTime::Now().AddSeconds(600);
  GetController<features::battles::BattleLobbyController>()->GetBidWebSocket(bid);
  EXPECT_TRUE(Until([&] { return !Content::Shared().HasToCome("Brellow"); }));
  EXPECT_TRUE(PageIs(PageId::GameSelector));
}

// His stake would be lost: battles are only offered in games that can come.
TEST_F(PackagesJourney, NoBattleBeginsInAGameThatIsGone) {
  ASSERT_TRUE(ArrivesInLobby());
  EXPECT_TRUE(features::battles::HasGame(GameOf("brellow").number));
  // Only Brellow was packed, so this game is neither installed nor to be had.
  EXPECT_FALSE(features::battles::HasGame(GameOf("cindrel").number));
  world->Run(1);
  OpenPage(PageId::BattleRoot);
  ASSERT_TRUE(Until([&] { return IsInReach(At("BattlePage/Editor/Panel/Save")); }));
  Tap("BattlePage/Editor/Panel/Save");
  auto* cards = At("Contents/Games/Cards");
  ASSERT_TRUE(Until([&] { return cards->ChildCount() > 0; }));
  EXPECT_EQ(cards->ChildCount(), 1);
}

// A game that was mended takes no other away, and a new release nothing from who still plays the old one.
TEST(Packages, EachReleaseKeepsItsGames) {
  Installation first;
  // Gives the names in a release's list, each followed by a blank, and checks that the archive of
  // the listed version exists. A list that is absent or unreadable gives an empty string.
  auto games = [&](const char* release) {
    std::string all;
    const Json list = Json::Parse(ReadFile(first.folder / "content" / release).value_or("")).value_or(Json());
    for (const auto& [name, package] : list["packages"].Entries()) {
      all += name + " ";
      EXPECT_TRUE(exists(first.folder / "content" / (name + "-" + package["version"].Text() + ".zip"))) << name;
    }
    return all;
  };
  EXPECT_EQ(games("packages-dev.json"), "Brellow BrellowAnimations ");
  EXPECT_TRUE(first.Pack("Jorvath"));
  EXPECT_EQ(games("packages-dev.json"), "Brellow BrellowAnimations Jorvath JorvathAnimations ");

  // Another build number makes the tool write a list of its own, packages-2.json, beside the one
  // for dev.
  WriteFile(first.folder / "settings/InfoMQ.json", R"({"buildNumber": "2"})");
  const std::string next = "Jorvath --settings " + (first.folder / "settings").string();
  EXPECT_FALSE(first.Pack(next)) << "its players would have this game alone";
  // With --short the tool accepts a list that holds just the game named.
  EXPECT_TRUE(first.Pack(next + " --short"));
  EXPECT_EQ(games("packages-2.json"), "Jorvath JorvathAnimations ");
  EXPECT_EQ(games("packages-dev.json"), "Brellow BrellowAnimations Jorvath JorvathAnimations ");
}
