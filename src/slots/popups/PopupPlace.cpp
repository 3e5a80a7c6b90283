// ./look win/60 plays a win of 60 bets, win/60/50 at a bet of 50; win/spins, win/more, win/total and win/grand show the
// popups of a feature.
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Place.h"
#include "slots/popups/BigWinPopup.h"
#include "slots/popups/SlotGameGrandPopup.h"
#include "slots/popups/SlotGamePopup.h"

namespace slots {
namespace {

template <class P>
void Open(Object& screen, const Param& param) {
  screen.GetBelow<P>()->Activate(param);
}

struct Kind {
  const char* from;
  void (*open)(Object& screen);
};
const std::map<std::string, Kind> kinds = {
    {"spins", {"slots/SpinsPopup", [](Object& screen) { Open<SlotGamePopup>(screen, 10); }}},
    {"more", {"slots/MoreSpinsPopup", [](Object& screen) { Open<SlotGamePopup>(screen, 5); }}},
    {"total", {"slots/MoneyPopup", [](Object& screen) { Open<SlotGamePopup>(screen, 34.5f); }}},
    {"grand", {"slots/GrandPopup", [](Object& screen) { Open<SlotGameGrandPopup>(screen, std::array{0.0f, 128.5f}); }}},
};

// Opens its popup once every part has started.
struct PopupShow : Component {
  std::function<void(Object&)> open;
  void OnFrame() override {
    open(*Host());
    Destroy();
  }
};

const Place::Known win("win", [](const std::string& name) {
  if (!name.starts_with("win/")) return false;
  std::string what = name.substr(4);
  auto kind = kinds.find(what);
  float bets = 0, bet = 1;
  std::sscanf(what.c_str(), "%f/%f", &bets, &bet);
  if (kind == kinds.end() && bets <= 0) return false;
  Object* screen = Object::New("Screen", nullptr);
  screen->Add<Canvas>();
  screen->Add<Image>()->SetGradient(Color::Parse("#2B0F57"), Color::Parse("#120726"));
  Template(kind == kinds.end() ? "slots/BigWin" : kind->second.from).Build(screen);
  screen->Add<BigWinRemoteConfig>()->BigWinRemoteConfigData.emplace().DelayAfterShow = 2;
  auto* show = screen->Add<PopupShow>();
  if (kind != kinds.end())
    show->open = kind->second.open;
  else
    show->open = [=](Object& at) { at.GetBelow<BigWinPopup>()->Show(bets * bet, bet, "look"); };
  return true;
});

}  // namespace
}  // namespace slots
