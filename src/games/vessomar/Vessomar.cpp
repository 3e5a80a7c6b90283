#include "games/vessomar/Vessomar.h"

namespace games::vessomar {
namespace {

const Component::Known<VessomarSlotView> view;
const Results::Known<PlayVessomarOutputParam> result("vessomar");
const Component::Known<VessomarExpansion> expansion;

}  // namespace

// The expanding symbol has its own fields.
PlayVessomarOutputParam::PlayVessomarOutputParam() {
  // Within free spins "fs_win" isn't what this one has won.
  if (const Json special = raw("special")[0]; Mode == "FG" && Special && special.Has("fs_retriggered"))
    Special->FsWin = static_cast<int>(std::max(special["fs_triggered"].Int(), special["fs_retriggered"].Int()));
  if (!AwardsFreeSpins()) Special.reset();
}

std::optional<std::string> VessomarSlotView::CoveringLabel(const PlayVessomarOutputParam& output, int cell) const {
  if (!IsPrize(output.SpecialSymbol())) return "";
  if (output.ShowPrizePay.empty()) return Prizes::none;
  const PaidPrize* paid = output.PaidOn(cell);
  return paid ? std::optional(LabelOf(*paid)) : std::nullopt;
}

}  // namespace games::vessomar
