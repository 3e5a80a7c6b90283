// Pellirac, a library: books open free spins in which one symbol covers its reels. Everything it does is the kit's; its
// answers have a form of their own.
#include "api/GameModule.h"
#include "engine/base/Decimal.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::pellirac {
namespace {
using namespace slots;

const api::GameModule::Known module({.game = GameName::Pellirac, .serverId = "pellirac"});

constexpr int book = 9;

struct PlayPelliracOutputParam : LineOutput {
  int SpecExpSymb = field("spec_exp_symb");
  double expanded = 0;  // what the symbol in force has won

  PlayPelliracOutputParam() {
    std::vector<LineSpecial> all = field("special");
    Special.reset();
    Decimal sum;
    for (const LineSpecial& one : all)
      if (one.Symb == book) Special = one;
      else sum = sum + Decimal(one.Win);
    expanded = sum.ToDouble();
  }
  bool HasBonus() const override { return Special || expanded > 0; }
  double DeferredWin() const override { return (Decimal(expanded) + Decimal(LineOutput::DeferredWin())).ToDouble(); }
  int SpecialSymbol() const override { return SpecExpSymb; }
  double SpecialSymbolWin() const override { return expanded; }
};

class PelliracSlotView : public LineSlotView {
  LineOutputPtr ReadOutput(const Json& output) const override { return Read<PlayPelliracOutputParam>(output); }
  Routine CoShowLines(SlotWinLineAnimationType type) override { co_await presenter->CoShowInTurn(type); }
};
const Component::Known<PelliracSlotView> view("PelliracSlotView");

}  // namespace
}  // namespace games::pellirac
