#pragma once
#include <optional>
#include <string>

#include "slots/kit/cells/SymbolExpansion.h"
#include "slots/kit/respins/RespinSlotView.h"

// Vessomar, a book slot: free spins in which one symbol covers its reels, and scarabs that hold their prizes while the
// rest respins.
namespace games::vessomar {
using namespace slots;

struct PlayVessomarOutputParam : RespinOutput {
  Decimal ExpSymbolsWin = field("expand_symb_win");
  int ExpSymbol = field("fs_expanding_symbol");  // drawn by this spin
  int ExpSymbolFs = field("expanding_symbol");   // in force

  PlayVessomarOutputParam();
  int SpecialSymbol() const override { return ExpSymbol ? ExpSymbol : ExpSymbolFs; }
  Decimal SpecialSymbolWin() const override;
};

class VessomarSlotView : public RespinSlotView {
 public:
  // What a symbol that covers its reels carries on this cell; nothing: it leaves the cell alone.
  std::optional<std::string> CoveringLabel(const PlayVessomarOutputParam& output, int cell) const;
};

class VessomarExpansion : public SymbolExpansion {
 protected:
  std::optional<std::string> TextAt(const LineOutput& result, int cell) const override {
    return view->As<VessomarSlotView>().CoveringLabel(Of<PlayVessomarOutputParam>(result), cell);
  }
};

}  // namespace games::vessomar
