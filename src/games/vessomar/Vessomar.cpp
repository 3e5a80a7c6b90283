#include "games/vessomar/Vessomar.h"

#include "slots/kit/round/Scatters.h"

namespace games::vessomar {
namespace {

const Component::Known<VessomarSlotView> view;
const Results::Known<PlayVessomarOutputParam> result("vessomar");
const Component::Known<VessomarExpansion> expansion;

}  // namespace

// `Special` is only kept for free spins: the casino tells of the covering symbol in fields of its own.
PlayVessomarOutputParam::PlayVessomarOutputParam() {
  CountMore(*this);
  if (!AwardsFreeSpins()) Special.reset();
}

Decimal PlayVessomarOutputParam::SpecialSymbolWin() const {
  const int symbol = SpecialSymbol();
  const bool isNamed = !AwardsFreeSpins() && symbol > 0 &&
                       std::ranges::any_of(Specials, [=](const LineSpecial& one) { return one.Symb == symbol; });
  return ExpSymbolsWin > 0 || !isNamed ? ExpSymbolsWin : WinTracker::theRest;
}

std::optional<std::string> VessomarSlotView::CoveringLabel(const PlayVessomarOutputParam& output, int cell) const {
  if (!IsPrize(output.SpecialSymbol())) return "";
  if (output.ShowPrizePay.empty()) return Prizes::none;
  const PaidPrize* paid = output.PaidOn(cell);
  return paid ? std::optional(LabelOf(*paid)) : std::nullopt;
}

}  // namespace games::vessomar
