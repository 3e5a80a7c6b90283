#pragma once
#include <optional>
#include <string>

#include "slots/kit/cells/SymbolExpansion.h"
#include "slots/kit/respins/RespinSlotView.h"

// Vessomar, a book slot. In its free spins one symbol covers whole reels. Scarabs keep their places and prizes while
// the other cells respin.
namespace games::vessomar {
using namespace slots;

struct PlayVessomarOutputParam : RespinOutput {
  Decimal ExpSymbolsWin = field("expand_symb_win");
  int ExpSymbol = field("fs_expanding_symbol");  // the covering symbol of the free spins that this spin has won
  int ExpSymbolFs = field("expanding_symbol");   // the covering symbol of the free spins that are being played

  PlayVessomarOutputParam();
  int SpecialSymbol() const override { return ExpSymbol ? ExpSymbol : ExpSymbolFs; }
  Decimal SpecialSymbolWin() const override;
};

class VessomarSlotView : public RespinSlotView {
 public:
  // The text on this cell of a symbol that covers its reels, or nothing if the symbol doesn't cover this cell.
  std::optional<std::string> CoveringLabel(const PlayVessomarOutputParam& output, int cell) const;
};

class VessomarExpansion : public SymbolExpansion {
 protected:
  std::optional<std::string> TextAt(const LineOutput& result, int cell) const override {
    return view->As<VessomarSlotView>().CoveringLabel(Of<PlayVessomarOutputParam>(result), cell);
  }
};

}  // namespace games::vessomar
