// ./look win/60 plays a win of 60 bets, win/60/50 at a bet of 50; win/spins, win/more, win/total, win/again and
// win/grand show the popups of a feature, win/total/20123456.78 one of such a sum.
#include <cstdlib>

#include "engine/base/Text.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Preview.h"
#include "slots/popups/BigWinPopup.h"
#include "slots/popups/SlotGameGrandPopup.h"
#include "slots/popups/SlotGamePopup.h"

namespace slots {
namespace {

template <class P> void Open(Object& screen, const Param& param) { screen.NeedBelow<P>()->Activate(param); }

void OpenSpins(Object& screen, Decimal count) { Open<SlotGamePopup>(screen, static_cast<int>(count.ToDouble())); }

struct Kind {
  const char* from;
  void (*open)(Object& screen, Decimal value);
  double usual;
};
const std::map<std::string, Kind> kinds = {
    {"spins", {"slots/SpinsPopup", OpenSpins, 10}},
    {"more", {"slots/MoreSpinsPopup", OpenSpins, 5}},
    {"total", {"slots/MoneyPopup", [](Object& screen, Decimal sum) { Open<SlotGamePopup>(screen, sum); }, 34.5}},
    {"again",
     {"slots/MoneyPopup",
      [](Object& screen, Decimal sum) {
        screen.NeedBelow<SlotGamePopup>()->ActivateBuyBonusButton(true, false, 60);
        Open<SlotGamePopup>(screen, sum);
      },
      34.5}},
    {"grand",
     {"slots/GrandPopup",
      [](Object& screen, Decimal sum) { Open<SlotGameGrandPopup>(screen, std::array{Decimal(), sum}); }, 128.5}},
};

// Opens a popup in the second frame, when `OnStart` of all components has been called.
struct PopupShow : Component {
  std::function<void(Object&)> open;
  void OnFrame() override {
    open(*Host());
    Destroy();
  }
};

const Preview::Known win("win", [](const std::string& name) {
  if (!name.starts_with("win/")) return false;
  auto parts = Split(name, "/");
  auto kind = kinds.find(parts[1]);
  double bets = std::atof(parts[1].c_str()), second = parts.size() > 2 ? std::atof(parts[2].c_str()) : 0;
  if (kind == kinds.end() && bets <= 0) return false;
  Object* screen = Object::New("Screen", nullptr);
  screen->Add<Canvas>();
  screen->Add<Image>()->SetGradient(Color::Parse("#2B0F57"), Color::Parse("#120726"));
  Template(kind == kinds.end() ? "slots/BigWin" : kind->second.from).Build(screen);
  screen->Add<BigWinRemoteConfig>()->BigWinRemoteConfigData.emplace().DelayAfterShow = 2;
  auto* show = screen->Add<PopupShow>();
  if (kind != kinds.end())
    show->open = [=](Object& at) { kind->second.open(at, Decimal(second > 0 ? second : kind->second.usual)); };
  else
    show->open = [=, bet = second > 0 ? second : 1](Object& at) {
      at.NeedBelow<BigWinPopup>()->Show(Decimal(bets * bet), Decimal(bet), "look");
    };
  return true;
});

}  // namespace
}  // namespace slots
