// ./look panel/STATE: the bet panel alone, in each of its states.
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Preview.h"
#include "play/panel/BetView.h"

namespace play {
namespace {

std::vector<Bet> SomeBets() {
  std::vector<Bet> bets;
  for (Decimal amount : {Decimal(0.5), Decimal(1), Decimal(2), Decimal(5), Decimal(10)}) {
    bets.push_back(Default<Bet>());
    bets.back().amount = amount;
  }
  return bets;
}

void Tap(BetView& panel, const char* path) { panel.Host()->NeedChild(path)->Need<Button>()->Click(); }

const std::map<std::string, void (*)(BetView&)> states = {
    {"idle", [](BetView&) {}},
    {"waiting", [](BetView& panel) { panel.LetPlay(false); }},
    {"spinning",
     [](BetView& panel) {
       panel.LetChangeBet(false);
       panel.LetPlay(false);
       panel.LetStop(true);
     }},
    {"win", [](BetView& panel) { panel.UpdateWin(Decimal(1284.5), 0, false); }},
    {"fortune", [](BetView& panel) { panel.UpdateWin(Decimal(999'999'999.99), 0, false); }},
    {"choice", [](BetView& panel) { Tap(panel, "Plate/Auto"); }},
    {"auto",
     [](BetView& panel) {
       Tap(panel, "Plate/Auto");
       Tap(panel, "Plate/Auto/Options/Row/Some");
       panel.Automatic().Begin(19);
       panel.LetChangeBet(false);
     }},
    {"settings", [](BetView& panel) { Tap(panel, "Plate/Gear"); }},
    {"continue", [](BetView& panel) { panel.ShowHideAutospinsContinueTip(true, 3); }},
    {"over", [](BetView& panel) { panel.TellAutomaticSpinsOver(); }},
};

// Shows its state once every part has started.
struct PanelShow : Component {
  std::string state;
  void OnFrame() override {
    auto* panel = GetBelow<BetView>();
    panel->Init(1, SomeBets(), false);
    panel->LetChangeBet(true);
    panel->LetPlay(true);
    states.at(state)(*panel);
    Destroy();
  }
};

const Preview::Known panel("panel", [](const std::string& name) {
  if (!name.starts_with("panel/") || !states.contains(name.substr(6))) return false;
  Object* screen = Object::New("Screen", nullptr);
  screen->Add<Canvas>();
  screen->Add<Image>()->SetGradient(Color::Parse("#2B0F57"), Color::Parse("#120726"));
  Template("play/BetPanel").Build(screen);
  screen->Add<PanelShow>()->state = name.substr(6);
  return true;
});

}  // namespace
}  // namespace play
