#include <fmt/format.h>

#include "engine/device/Display.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Stage.h"
#include "models/PlayerBalanceModel.h"
#include "support/Journey.h"

using namespace engine;

namespace {

// Taps whatever can be tapped.
struct Wanderer : Journey {
  std::minstd_rand dice{2};
  std::string faults;
  int ear = ListenToLog([this](const LogLine& line) {
    if (line.type == LogType::Exception) faults += line.text + "\n";
  });
  ~Wanderer() override { StopListeningToLog(ear); }

  int Chance(int of) { return static_cast<int>(dice() >> 8) % of; }
  void Wait(int frames) {
    Until([&] { return frames-- <= 0; });
  }
  bool IsHome() const { return PageIs(core::PageId::GameSelector) && !Popup(); }

  // The buttons that a finger reaches; of those that lead away from where he is, if there are any.
  std::vector<Vec2> Buttons(bool away) const {
    std::vector<Vec2> all, out;
    Area screen{{}, Display::Shared().Size()};
    for (auto* button : world->FindAll<Button>()) {
      Vec2 place = button->Host()->WorldCenter();
      Graphic* top = screen.Contains(place) ? Stage::Get().At(place) : nullptr;
      if (!top || !top->Host()->IsBelow(button->Host())) continue;
      all.push_back(place);
      for (const char* word : {"Back", "Close", "Ok"})
        if (button->Host()->Name().find(word) != std::string::npos) out.push_back(place);
    }
    return away && !out.empty() ? out : all;
  }
  void TapAny(bool away) {
    auto places = Buttons(away);
    if (!places.empty()) Touch::Get().Tap(places[static_cast<size_t>(Chance(static_cast<int>(places.size())))]);
  }
};

}  // namespace

// Answers get lost and sessions end meanwhile. The client throws nothing, lets him home again and owes him no cent.
TEST_F(Wanderer, ComesHomeWithAllHisMoney) {
  ASSERT_TRUE(ArrivesInLobby());
  const standin::Fault faulty[] = {{.status = 500},
                                   {.status = 500, .lost = true},
                                   {.line = standin::Reply::Sent::Cut},
                                   {.line = standin::Reply::Sent::Dropped}};
  for (int i = 0; i < 300; ++i) {
    if (Chance(15) == 0) casino.Break(faulty[Chance(4)]);
    if (Chance(60) == 0) casino.ExpireTokens();
    TapAny(false);
    Wait(1 + Chance(Chance(3) ? 20 : 150));
  }
  casino.Heal();
  for (int taps = 0; taps < 60 && !IsHome(); ++taps) {
    TapAny(true);
    Wait(60);
  }
  EXPECT_TRUE(IsHome());
  Wait(100);
  EXPECT_EQ(faults, "");
  EXPECT_EQ(fmt::format("{:.2f}", models::GetModel<models::PlayerBalanceModel>()->PlayerBalance.Balance), casino.Balance());
}
