#pragma once
#include "slots/kit/cells/SymbolExpansion.h"
#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/LineSlotView.h"

// Vessomar, a book slot: free spins in which one symbol covers its reels, and scarabs that hold their prizes while the
// rest respins.
namespace games::vessomar {
using namespace slots;

struct VessomarPrizeData {
  int Pos = field("pos", -1);
  std::string Prize = field("prize");
  double PrizeValue = field("prize_value");
};

struct PlayVessomarOutputParam : LineOutput {
  std::vector<RespinAnswer> Respins = field("respins");
  std::vector<VessomarPrizeData> ShowPrizePay = field("show_prize_pay");
  int RsLeft = field("respins_left");
  double ExpSymbolsWin = field("expand_symb_win");
  int ExpSymbol = field("fs_expanding_symbol");  // drawn by this spin
  int ExpSymbolFs = field("expanding_symbol");   // in force

  PlayVessomarOutputParam();
  int SpecialSymbol() const override { return ExpSymbol ? ExpSymbol : ExpSymbolFs; }
  double SpecialSymbolWin() const override { return ExpSymbolsWin; }
  double PrizeWin() const;
  const VessomarPrizeData* GrandPrize() const;
};

class VessomarSlotView : public LineSlotView {
 public:
  // What is written on the prizes of a window, as the casino sends it with `sent`.
  std::vector<std::string> Labels(const PlayVessomarOutputParam& output, const std::vector<std::string>& sent) const;
  // What a symbol that covers its reels carries on this cell; nothing: it leaves the cell alone.
  std::optional<std::string> CoveringLabel(const PlayVessomarOutputParam& output, int cell) const;

 protected:
  LineOutputPtr ReadOutput(const Json& output) const override { return Read<PlayVessomarOutputParam>(output); }
  std::vector<std::string> TextsOf(const LineOutput& output) const override;

 private:
  std::string LabelOf(const VessomarPrizeData& paid) const;
};

class VessomarExpansion : public SymbolExpansion {
 protected:
  std::optional<std::string> TextAt(const LineOutput& result, int cell) const override {
    return dynamic_cast<VessomarSlotView&>(*view).CoveringLabel(Of<PlayVessomarOutputParam>(result), cell);
  }
};

class VessomarRespins : public HoldAndWin {
 protected:
  RespinRound RoundOf(const LineOutput& output) const override;
};

}  // namespace games::vessomar
