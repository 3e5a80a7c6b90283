#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Lists.h"
#include "slots/config/WeightedTable.h"
#include "slots/kit/cells/CellStep.h"
#include "slots/kit/prizes/PrizeSymbol.h"
#include "slots/kit/round/Toast.h"

// Lorbiss, a grand hotel with one lift: the middle reel, which is higher than the others. A trunk in it says what it
// holds: money, open doors, an upgrade for other guests or free games. With trunks on three reels it is opened.
namespace games::lorbiss {
using namespace slots;

inline constexpr int width = 5, middle = 2;
// A wild; a room that is open, and wild as well; a trunk that opens doors.
inline constexpr int trunk = 0, door = 11, opener = 12;

// What is written beside a trunk: "Credits|300", "Jackpot|Mini", "Expand", "FG1|8"; during free games
// "Extra|Expand|FG1|2" is the same with free spins on top.
struct Promise {
  explicit Promise(const std::string& text);
  std::string what = "Wild", value;  // value: of money, of a jackpot, or how many free spins
  std::string more;                  // free spins on top
  bool IsPrize() const { return what == "Credits" || what == "Jackpot"; }
};

struct PlayLorbissOutputParam : LineOutput {
  struct Changed {
    int Cell = field("to", -1), Symbol = field("id", door);
  };
  struct Service {                             // what porters do with the window before it pays
    std::string Type = field("type");          // "expand" or "upgrade"
    std::vector<int> From = field("posfrom");  // trunks that open doors, or guests who are picked
    std::vector<Changed> To = field("poses");
  };
  std::optional<Service> Served = maybe("upd_exp");
  Decimal SumCredits = field("sum_credits");  // in free games
  int WildCount = field("wild_count");        // that pay there

  PlayLorbissOutputParam();
  std::string TextAt(int cell) const { return At(WindowMisc, cell); }
  std::vector<int> Trunks(int reel = -1) const;  // their places; -1: on all reels
};

class LorbissRules : public LineRules {
 public:
  bool HasAnticipation(const LineOutput& output, int reel, bool) const override;
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override;
};

class LorbissSlotView : public LineSlotView {
 public:
  SlotIconWithMeta Dressed(const SlotIconWithMeta& trunk, bool passes);  // what looks out of it, and what it says
  std::string Label(const std::string& sent) const;
  std::string MoreIn(const SlotIcon* shown) const;  // free spins on top, of a trunk that was dressed

 protected:
  int ScatterSound(int reel) override { return reel; }  // its floor
  void OnScatterAnimation(int reel, int row) override;

 private:
  struct Game {  // what it reads of game.json
    using Chances = std::vector<std::pair<std::string, int>>;
    std::map<std::string, Chances> promises = field("promises");  // by kind of games
    Chances passingMore = field("passingMore");  // free spins on top, where trunks only pass by in free games
  };
  Asset<Game> own = field("game");
  struct Trunk : SlotIcon {
    std::string more;
  };
  std::map<std::string, Trunk> icons;
};

class LorbissSymbol : public PrizeSymbol {
 public:
  using PrizeSymbol::UpdateData;
  void OnCreate() override;
  void UpdateData(const SlotIconWithMeta* data) override;

 private:
  void ShowMore(const SlotIcon* icon);
  Ref<Object> badge;  // says how many free spins it adds
  Ref<LorbissSlotView> slot;
  ReelBase* place = nullptr;  // none for a twin
};

// Porters run from trunk to trunk: doors open around them, or guests are picked and all become better ones.
class Porters : public CellStep {
 public:
  void OnSpinCancelled() override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
  using Output = std::shared_ptr<const PlayLorbissOutputParam>;
  Routine CoSpread(Output result);
  Routine CoSendBothWays(Output result);
  Routine CoRise(Output result);
  Routine CoPick(Output result, int from, int cell);
  void Send(const Template& porter, int from, int to);
  Routine CoBecome(std::vector<CellChange> changes);
  void Frame(Output result, int symbol);
  void HideFrames();

  Template porter = field("porter"), picker = field("picker");  // who opens doors, and who chooses guests
  float beat = field("beat", 0.4f);                             // of a symbol that moves before something comes of it
  float flight = field("flight", 0.5f), arc = field("arc", 120.0f);
  float row = field("row", 0.22f);  // from the doors of one floor to the next
  float settle = field("settle", 0.7f);
  std::set<int> picked;  // symbols
};

// Says why the trunk in the lift opens, until the player knows it.
class Bell : public SpinFeature {
 public:
  Routine CoPlay(LineOutputPtr result) override;

 private:
  Ref<Toast> toast = field("toast");
};

// Money that trunks hold.
class Gifts : public CellStep {
 public:
  Gifts() : CellStep(When::BeforeLines) {}
  Decimal WinAmount(const LineOutput& output) const override;
  Routine CoPlay(LineOutputPtr result) override;

 private:
  float beforeLines = field("beforeLines", 0.3f);
};

}  // namespace games::lorbiss
