#include "api/Asking.h"
#include "api/requests/SignInRequests.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "engine/base/Text.h"
#include "shell/pages/PageNavigator.h"
#include "shell/session/LogoutManager.h"
#include "support/Journey.h"

using namespace shell;

namespace {

using Told = std::map<std::string, std::set<std::string>>;  // by page

struct NextPlayer : Journey {
  static constexpr const char* phone = "375290000111";

  NextPlayer() : Journey(standin::Options{}) {}

  void SignIn(const api::Request& request) {
    api::Ask(request);
    ASSERT_TRUE(Until([] { return !IsDemo(); }));
    world->Run(1);
  }
  std::string Code() {
    bool isSent = false;
    api::Ask(api::SignInRequests::RequestCode(phone), [&](const api::ReqEvtArgs&) { isSent = true; });
    EXPECT_TRUE(Until([&] { return isSent; }));
    return casino.SentCode();
  }
  void SignOut() {
    casino.Heal();
    GetController<LogoutManager>()->Logout({});
    ASSERT_TRUE(Until([] { return IsDemo(); }));
    world->Run(1);
  }
  void Silence() { casino.Break({.route = "*", .times = -1, .status = 503}); }

  static bool IsRead(const Text& text) {
    bool isClock = TextLength(text.GetText()) < 3;  // a digit of it, which is anybody's
    return IsShown(text.Host()) && IsPartlyVisible(text.Host()) && !isClock;
  }
  Told ReadPages() {
    Told told;
    auto* pages = GetController<PageNavigator>();
    for (const auto& [id, name] : NamesOf(PageId{})) {
      bool isForAll = GameOf(id) || id == PageId::LeaderboardGamePage;
      if (!pages->HasPage(id) || isForAll) continue;
      OpenPageAnyway(id);
      world->Run(0.8f, 1.0f / 30);
      for (const Text* text : dynamic_cast<Component*>(pages->GetPage(id))->GetAllBelow<Text>())
        if (IsRead(*text)) told[std::string(name)].insert(text->GetText());
    }
    return told;
  }
};

}  // namespace

// As long as the casino says nothing, each page tells him only what it did before somebody else used this phone.
TEST_F(NextPlayer, ReadsNothingOfTheOneBeforeOnAnyPage) {
  ASSERT_TRUE(ArrivesInLobby());
  SignIn(api::SignInRequests::Register(Code(), phone, "", ""));
  Silence();
  Told own = ReadPages();
  SignOut();
  SignIn(api::SignInRequests::Login("player@example.org", "lion2026", ""));
  Told others = ReadPages();
  SignOut();
  SignIn(api::SignInRequests::ConfirmSMSCode(Code(), phone, ""));
  Silence();
  for (const auto& [page, words] : ReadPages())
    for (const std::string& word : words)
      EXPECT_TRUE(own[page].contains(word) || !others[page].contains(word)) << page << ": " << word;
  EXPECT_GT(others.size(), 20u);
}
