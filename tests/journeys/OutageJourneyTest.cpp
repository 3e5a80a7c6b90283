#include "core/Game.h"
#include "engine/net/Http.h"
#include "engine/ui/Text.h"
#include "features/piggybank/PiggyBankController.h"
#include "support/GameJourney.h"

using namespace core;

namespace {

// For ten minutes the casino, or whoever stands before it, has the same answer for everything.
struct Outage {
  const char* name;
  standin::Fault answer;
};
const Outage outages[] = {
    {"maintenance", {.word = "MAINTENANCE"}},
    {"gateway", {.status = 502, .body = "<html>Bad gateway</html>"}},
    {"forbidden", {.status = 403, .body = "Forbidden"}},
    {"silence", {.line = standin::Reply::Sent::Dropped}},
};

struct OutageJourney : GameJourney {
  std::string read;  // all that he reads meanwhile
  std::string shown;
  void Look() {
    std::string now;
    for (const auto* text : Popup() ? Popup()->Host()->GetAllBelow<engine::Text>() : std::vector<engine::Text*>())
      now += text->GetText() + " | ";
    if (now != shown && !now.empty()) read += std::to_string(int(world->time.real)) + ": " + now + "\n";
    shown = now;
  }
  void Pass(float seconds) {
    for (float passed = 0; passed < seconds; passed += 0.25f) {
      world->Step(0.25f);
      Look();
    }
  }
  size_t Count() const { return casino.Seen("* *").size(); }
};

}  // namespace

TEST_F(OutageJourney, Explore) {
  for (const Outage& one : outages) {
    for (const char* place : {"lobby", "freespins", "cashier", "withdraw", "order"}) {
      std::string p = place;
      ASSERT_TRUE(ArrivesInLobby());
      world->Run(2);
      if (p == "freespins") {
        shell::OpenPageAnyway(GameOf("brellow").page);
        ASSERT_TRUE(Until([&] { return CanPlay(); }));
        casino.Force("brellow", "free-spins");
        Tap(Play());
        world->Run(8);
      }
      if (p == "cashier") shell::OpenPageAnyway(PageId::Purchase);
      if (p == "withdraw") shell::OpenPageAnyway(PageId::Withdraw);
      world->Run(3);
      read = shown = "";
      standin::Fault fault = one.answer;
      fault.route = "*";
      fault.times = -1;
      casino.Break(fault);
      if (p == "order")
        GetController<features::piggybank::PiggyBankController>()->BreakPiggyTransaction([](const auto&) {});
      auto calls = [&] {
        std::map<std::string, int> n;
        for (const char* m : {"GET", "POST"})
          for (auto& c : casino.Seen(std::string(m) + " *")) n[c.path]++;
        return n;
      };
      size_t before = casino.Seen("*").size();
      Pass(600);
      size_t during = casino.Seen("*").size();
      casino.Heal();
      world->Run(0.5f);
      size_t at = casino.Seen("*").size();
      Pass(60);
      size_t after = casino.Seen("*").size();
      std::printf("==== %s / %s: during %zu, at once %zu, in a minute %zu; demo %d page %s popup %d\n%s", one.name,
                  place, during - before, at - during, after - at, IsDemo(),
                  engine::NameOf(GetController<shell::IPageNavigator>()->CurrentPageId()).c_str(), Popup() != nullptr,
                  read.c_str());
      std::fflush(stdout);
      world->LoadScene("LoadingScene");
      Until([&] { return world->SceneName() == "LoadingScene"; });
    }
  }
}
